using static Korvanth.Engine.Animation.Handle;

namespace Korvanth.Engine.Animation;

/// <summary>
/// An animation with a few key poses. Animations of weapons are relative to the way a weapon is held, so that one clip works for many
/// weapons and both views.
/// </summary>
public sealed class Clip : DataAsset, IConstantAsset, IAfterLoad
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

    /// <summary>The time of the weapon that replaces the clip's own length.</summary>
    public WeaponTime Lasts;

    /// <summary>Starts in the aiming pose.</summary>
    public bool Sighted;

    /// <summary>Parts that lag behind, and by how many seconds: "Turn .04; Head .06". Not for parts that touch something.</summary>
    public string Late = "";

    [Items]
    private ClipStep[] _steps = [];

    internal List<Track> Tracks { get; } = [];

    internal Event[] Calls { get; private set; } = [];

    /// <summary>The named events in order.</summary>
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

    /// <summary>A hand changes its shape during the 80 ms before the key.</summary>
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

    /// <summary>Positions of hands and visibility are absolute, all other values are relative to the hold.</summary>
    private static bool IsAbsolute(int handle) => handle is >= LeftOn and < Magazine or Shown or >= LeftHand;

    /// <summary>Writes the handles that the clip animates. All others remain unchanged.</summary>
    /// <param name="offset">Adds continuous handles to the existing values.</param>
    /// <param name="scale">The factor for the movement of hands and weapon.</param>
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

/// <summary>The times of a weapon that a clip can use as its length.</summary>
public enum WeaponTime
{
    None,
    Draw,
    Reload,
}
