/*
 * Keeps the loaded banks, their events and the playing instances in one world per app. Load turns
 * the rows of a bank's tables into LoadedEvents, which AudioEvent looks up again whenever Version
 * has changed. A started instance enters _sounding through Began and leaves it in PassTime, which
 * also follows the state of the sound card and notes the ends. CompleteFrame gives the mixer the
 * camera's place and then commits.
 */
namespace Korvanth.Engine.Sounds;

/// <summary>All sounds of a client: its banks, the playing sounds and their history.</summary>
internal sealed class AudioWorld
{
    private const int LongestTrace = 1 << 12;

    // Created on first use, because most clients in tests play no sounds.
    private static readonly PerApp<AudioWorld?> _current = new();

    public static AudioWorld Current => _current.Value ??= new AudioWorld();

    private readonly Mix? _mix = Assets.Load<Mix>("Sounds/Mix");
    private readonly Dictionary<string, List<LoadedEvent>> _banks = [];
    private readonly Dictionary<string, LoadedEvent> _events = [];
    private readonly Dictionary<string, AudioEvent> _known = [];
    private readonly Dictionary<string, AudioBus> _buses = [];
    private readonly List<(Vca Row, Volume Volume)> _vcas;
    /// <summary>
    /// Events without a matching Vca share it. It stays at 1, because BusOf never hands it out.
    /// </summary>
    private readonly Volume _unchanged = new();
    private readonly List<AudioInstance> _sounding = [];

    private AudioWorld()
    {
        Mixer = new(_mix);
        _vcas = [.. (_mix?.All<Vca>() ?? []).Select(v => (v, new Volume()))];
    }

    public Mixer Mixer { get; }

    public List<AudioTrace> Trace { get; } = [];

    public IEnumerable<AudioInstance> Orphans => _sounding.Where(i => i.IsOrphan);

    /// <summary>Only endless sounds can start.</summary>
    public bool IsHushed { get; set; }

    /// <summary>The number of created instances.</summary>
    public int Instances { get; set; }

    /// <summary>Increases when banks change, so that cached events can be updated.</summary>
    public int Version { get; private set; }

    /// <summary>
    /// The handlers read _current.Value instead of Current, so that they don't create a world in an
    /// app that plays no sounds.
    /// </summary>
    public static void Begin(App app)
    {
        app.On(Stage.Layout, static () => _current.Value?.CompleteFrame());
        app.On(Stage.Close, static () => _current.Value?.CompleteFrame());
        app.On(Stage.ClockAndInput, static () => _current.Value?.PassTime());
    }

    public static void End()
    {
        if (_current.Value is { } world)
            SoundDevice.Close(world.Mixer);
    }

    /// <summary>The player may have plugged in headphones since the last attempt.</summary>
    public static void FindCard()
    {
        if (_current.Value is { Mixer.IsSilent: true, _banks.Count: > 0 } world && SoundDevice.Open(world.Mixer))
            world.BeHeard();
    }

    /// <summary>Creates the sounds that are missing and restarts loops, such as music.</summary>
    private void BeHeard()
    {
        TakeMaker.Want(AllSets);
        // Copied before the restarts, because Start can add to _sounding. Sounds that end by
        // themselves are not restarted.
        foreach (var loop in _sounding.Where(i => i.IsPlaying && i.Loaded!.IsEndless).ToArray())
            loop.Start();
    }

    private IEnumerable<TakeSet> AllSets => _banks.Values.SelectMany(b => b).SelectMany(e => e.Layers).Select(l => l.Set).Distinct();

    public void Load(string bank)
    {
        if (_banks.ContainsKey(bank))
            return;
        var tables = Assets.LoadAll<SoundTable>("").Where(t => t.Bank == bank).ToArray();
        if (tables.Length == 0)
        {
            EngineLog.Error($"There is no sound bank \"{bank}\".");
            return;
        }
        // Only tried while no bank is loaded. After that, FindCard makes further attempts.
        if (_banks.Count == 0 && !App.Current.Options.Headless && !SoundDevice.Open(Mixer))
            EngineLog.Info("There is no sound card. The game is silent.");
        var rows = tables.SelectMany(t => t.Rows).SelectMany(r => r.Events.Select(e => (Row: r, Event: e))).ToArray();
        // Rows with the same path become one event, even from different tables: two rows with one
        // layer each give one event with two layers.
        var events = rows.GroupBy(r => r.Event.Path).Select(Prepare).ToList();
        _banks[bank] = events;
        foreach (var one in events)
            _events[one.Path] = one;
        // Raised after _events is filled, so that an AudioEvent that was not valid until now finds
        // its LoadedEvent at its next use.
        Version++;
        // Without a sound card, sounds are only created if their length is needed.
        if (!Mixer.IsSilent)
            TakeMaker.Want(events.SelectMany(e => e.Layers).Select(l => l.Set).Distinct());
    }

    /// <summary>
    /// The first row alone decides the group, the bus and the Vca; further rows only add layers. An
    /// unknown group gets the defaults of Group, and an unknown bus is replaced by "World", which
    /// the mixer therefore has to know.
    /// </summary>
    private LoadedEvent Prepare(IEnumerable<(SoundRow Row, SoundEvent Event)> rows)
    {
        var layers = rows.Select(r => (r.Event, r.Event.Layers.Select(r.Row.SetOf).ToArray())).ToArray();
        var first = layers[0].Event;
        var group = _mix?.All<Group>().FirstOrDefault(g => g.Name == first.Group);
        if (group == null)
            EngineLog.Error($"{first.Path} belongs to the group \"{first.Group}\", which the mix does not know.");
        group ??= new Group();
        // Without a match, Find returns an empty tuple whose Volume is null, and the event gets
        // _unchanged.
        var vca = _vcas.Find(v => v.Row.Buses.Contains(group.Bus) && first.Path.StartsWith(v.Row.Under, StringComparison.Ordinal));
        return new(layers, group, Mixer.BusOf(group.Bus) ?? Mixer.BusOf("World")!, vca.Volume ?? _unchanged);
    }

    public void Unload(string bank)
    {
        if (!_banks.Remove(bank, out var events))
            return;
        foreach (var one in events)
            _events.Remove(one.Path);
        // StopNow does not change _sounding, so the list can be enumerated here. PassTime later
        // removes the stopped instances and notes their ends.
        foreach (var instance in _sounding)
            if (instance.Loaded is { } loaded && events.Contains(loaded))
                instance.StopNow();
        Version++;
    }

    public void FinishLoading()
    {
        if (Mixer.IsSilent)
            return;
        Parallel.ForEach(AllSets.Where(s => !s.IsLong && s.Ready == null), static s => s.Get());
    }

    public LoadedEvent? Find(string path) => _events.GetValueOrDefault(path);

    public string Suggest(string path) => Names.Suggest(path, _events.Keys);

    /// <summary>
    /// Unknown paths are kept too, so an event can be requested before its bank is loaded and
    /// becomes valid afterwards.
    /// </summary>
    public AudioEvent EventOf(string path) => _known.TryGetValue(path, out var there) ? there : _known[path] = new(this, path);

    public AudioBus BusOf(string path)
    {
        if (_buses.TryGetValue(path, out var there))
            return there;
        // "bus:/" has to be compared first, because it would also pass the prefix test, with an
        // empty name. "bus:/World" looks up "World"; paths without the prefix are compared with
        // the Vca rows.
        var volume =
            path == "bus:/" ? Mixer.Master
            : path.StartsWith("bus:/", StringComparison.Ordinal) ? Mixer.BusOf(path["bus:/".Length..])?.Volume
            : _vcas.Find(v => v.Row.Path == path).Volume;
        if (volume == null)
            EngineLog.Error($"The mix has no bus \"{path}\"{Names.Suggest(path, _vcas.Select(v => v.Row.Path))}");
        // A failed lookup is cached as well, with a Volume that no sound reads. The caller gets a
        // working object, and the error is logged once per path.
        return _buses[path] = new(volume ?? new Volume());
    }

    public void Note(AudioInstance instance, AudioMoment moment, string parameter = "", float value = 0, Vector3 place = default)
    {
        // At 4096 entries, the oldest 2048 are removed together, so that the list is not shifted
        // for each new entry.
        if (Trace.Count == LongestTrace)
            Trace.RemoveRange(0, LongestTrace / 2);
        Trace.Add(new(Time.UnscaledNow, moment, instance.Path, instance.Number, parameter, value, place));
    }

    public void Began(AudioInstance instance) => _sounding.Add(instance);

    private void CompleteFrame()
    {
        if (Camera.Main is { } camera && camera != null)
        {
            var place = camera.Transform;
            Mixer.Listen(new(place.Position, place.Forward, place.Right));
        }
        Mixer.Commit();
    }

    /// <summary>
    /// The card is checked first, so that time already passes here in the call that notices its
    /// loss. Ends are searched last, when the time has moved on.
    /// </summary>
    private void PassTime()
    {
        if (!App.Current.Options.Headless)
            WatchCard();
        if (Mixer.IsSilent)
            Mixer.Pass(Time.UnscaledDelta);
        // Runs backwards, because RemoveAt then only shifts entries that were already visited.
        for (int i = _sounding.Count - 1; i >= 0; i--)
            if (!_sounding[i].IsPlaying)
            {
                Note(_sounding[i], AudioMoment.End);
                _sounding.RemoveAt(i);
            }
    }

    // Without requests from the card, no sound would ever end.
    private void WatchCard()
    {
        var isSilent = !SoundDevice.Plays(Mixer);
        if (Mixer.IsSilent == isSilent)
            return;
        // Set before BeHeard, because Start reads it and would otherwise request takes as if there
        // were no card.
        Mixer.IsSilent = isSilent;
        if (!isSilent)
            BeHeard();
    }
}
