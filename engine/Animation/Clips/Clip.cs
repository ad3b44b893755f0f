using static Korvanth.Engine.Animation.Handle;

namespace Korvanth.Engine.Animation;

/// <summary>
/// A move written as a few key poses. Moves of weapons are offsets from the way a weapon is held, so one text serves many
/// weapons, seen by their owner and by others.
/// </summary>
public sealed class Clip : DataAsset, IAfterLoad
{
    private static readonly IReadOnlyDictionary<string, int> _body = new Dictionary<string, int>
    {
        ["Hips"] = Hips,
        ["HipsTurn"] = Hips + 3,
        ["Chest"] = Chest,
        ["Head"] = Head,
        ["FootL"] = FootL,
        ["FootR"] = FootR,
        ["Knees"] = Knees,
        ["Bob"] = Bob,
        ["BobTurn"] = Bob + 3,
    };
    private static readonly IReadOnlyDictionary<string, int> _weapon = new Dictionary<string, int>
    {
        ["Weapon"] = Weapon,
        ["Turn"] = Weapon + 3,
        ["Ride"] = Ride,
        ["Left"] = Left,
        ["LeftTurn"] = Left + 3,
        ["Right"] = Right,
        ["RightTurn"] = Right + 3,
        ["LeftOn"] = LeftOn,
        ["RightOn"] = RightOn,
        ["LeftHand"] = LeftHand,
        ["RightHand"] = RightHand,
        ["Magazine"] = Magazine,
        ["Bolt"] = Bolt,
        ["Shown"] = Shown,
        ["Camera"] = Handle.Camera,
        ["Stoop"] = Stoop,
        ["Chest"] = Twist,
        ["Head"] = Twist + 3,
    };
    private static readonly IReadOnlyDictionary<string, int> _parts = Enum.GetValues<Channel>()
        .ToDictionary(c => c.ToString(), c => (int)c);

    /// <summary>In seconds.</summary>
    public float Length = 1;
    public bool Loop;
    public ClipLayer Layer;

    /// <summary>Which of a weapon's own times the move takes, if not its length.</summary>
    public WeaponTime Lasts;

    /// <summary>Starts from the eye behind the sight instead of from the hip.</summary>
    public bool Sighted;

    /// <summary>What runs behind, and by how many seconds: "Turn .04; Head .06". Never what touches something.</summary>
    public string Late = "";

    [Items]
    private ClipStep[] _steps = [];

    internal List<Track> Tracks { get; } = [];

    internal Event[] Calls { get; private set; } = [];

    /// <summary>Named moments in their order.</summary>
    public IEnumerable<(float At, string Type)> Moments => _steps.OfType<Event>().Where(e => e.Type.Length > 0).Select(e => (e.At, e.Type));

    private IReadOnlyDictionary<string, int> Handles =>
        Layer switch
        {
            ClipLayer.Body => _body,
            ClipLayer.Weapon => _weapon,
            _ => _parts,
        };

    public void AfterLoad()
    {
        if (Length <= 0)
            throw new FormatException("Length must be above 0");
        Tracks.Clear();
        foreach (var key in _steps.OfType<Key>())
            Read(key);
        if (Layer == ClipLayer.Weapon)
            foreach (var track in Tracks)
                if (!IsAbsolute(track.Handle))
                    track.BeginAtRest();
        foreach (var late in Late.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            Delay(late);
        Calls = [.. _steps.OfType<Event>().Where(e => e.Call.Length > 0).OrderBy(e => e.At)];
    }

    private void Read(Key key)
    {
        foreach (var member in ContentMember.Of(typeof(Key)))
        {
            if (member.Name is "At" or "Ease" or "Part" || member.Get(key) is not { } value)
                continue;
            if (!Handles.TryGetValue(member.Name, out var first))
                throw new FormatException($"the key at {key.At} sets {member.Name}, which a clip of the layer {Layer} cannot move");
            switch (value)
            {
                case HandPlace place:
                    var places = first == LeftOn ? Hands.LeftPlaces : Hands.RightPlaces;
                    for (int i = 0; i < places.Length; i++)
                        Add(key, first + i, places[i] == place ? 1 : 0, key.Ease);
                    break;
                case HandShape shape:
                    Close(key, first, Hands.Closed(shape));
                    break;
                case Color c:
                    Add(key, first, [c.R, c.G, c.B, c.A], key.Ease);
                    break;
                case bool on:
                    Add(key, first, on ? 1 : 0, Ease.Step);
                    break;
                case Numbers numbers:
                    Add(key, first, numbers.Values, first == Shown && Layer == ClipLayer.Weapon ? Ease.Step : key.Ease);
                    break;
            }
        }
    }

    /// <summary>A hand changes its shape in the 80 ms before the key.</summary>
    private void Close(Key key, int first, Vector3 closed)
    {
        for (int i = 0; i < 3; i++)
        {
            var track = TrackOf("", first + i);
            if (track.Count > 0)
                track.Add(MathF.Max(track.LastTime, key.At - 0.08f), track.LastValue, Ease.Smooth);
            track.Add(key.At, closed[i], Ease.Smooth);
        }
    }

    private void Add(Key key, int first, float[] values, Ease ease)
    {
        for (int i = 0; i < values.Length; i++)
            Add(key, first + i, values[i], ease);
    }

    private void Add(Key key, int handle, float value, Ease ease) => TrackOf(key.Part, handle).Add(key.At, value, ease);

    private Track TrackOf(string part, int handle)
    {
        var track = Tracks.Find(t => t.Handle == handle && t.Part == part);
        if (track == null)
            Tracks.Add(track = new Track(part, handle));
        return track;
    }

    private void Delay(string late)
    {
        if (late.Split(' ') is not [var name, var by] || !Handles.TryGetValue(name, out var first))
            throw new FormatException($"Late cannot be \"{late}\": expected a name and seconds");
        foreach (var track in Tracks)
            if (track.Handle >= first && track.Handle < first + 3)
                track.Delay(float.Parse(by, System.Globalization.CultureInfo.InvariantCulture), Length);
    }

    /// <summary>Places of hands and what is shown are meant as they stand, everything else counts from the hold.</summary>
    private static bool IsAbsolute(int handle) => handle is >= LeftOn and < Magazine or Shown or >= LeftHand;

    /// <summary>Writes the handles that a clip of people keys; all others are left as they are.</summary>
    /// <param name="offset">the continuous handles are added to what is there</param>
    /// <param name="scale">how much larger hands and weapon move than written</param>
    internal void Sample(float seconds, Span<float> to, bool offset, float scale = 1)
    {
        foreach (var track in Tracks)
        {
            if (seconds < track.First)
                continue;
            var value = track.At(seconds);
            if (track.Handle is >= Weapon and < Weapon + 3)
                value *= scale;
            to[track.Handle] = !offset || IsAbsolute(track.Handle) ? value : to[track.Handle] + value;
        }
    }
}

/// <summary>How long a weapon itself says that something takes.</summary>
public enum WeaponTime
{
    None,
    Draw,
    Reload,
}
