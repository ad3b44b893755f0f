/*
 * Turns queued game commands into changes to instances, and turns those instances into voices, bus
 * sums and finally output samples. The game side only enqueues and then commits; the rendering
 * side takes the committed commands at the top of a block and alone touches the lists of instances
 * and voices. Each block lets every listed instance advance, which may call back into the mixer to
 * add voices, then sums the voices into their buses and the buses into the output. Without output,
 * time is advanced instead, and instances end by the lengths of their takes.
 */
using System.Collections.Concurrent;

namespace Korvanth.Engine.Sounds;

/// <summary>
/// Mixes all playing sounds into a stereo stream, block by block. The caller can be a sound card, a file or a test. Without a caller time
/// still passes and sounds still end. It allocates nothing, takes no locks and uses no engine objects.
/// </summary>
internal sealed class Mixer
{
    public const int Rate = Wave.Rate;

    /// <summary>The number of frames in a block, which is 5 ms.</summary>
    public const int MostFrames = 240;
    /// <summary>
    /// Counts only voices at full fade. The lists and the pool hold twice as many, because voices
    /// that give way still sound for a few blocks beside their successors.
    /// </summary>
    private const int MostVoices = 64;

    private readonly ConcurrentQueue<Command> _commands = [];
    private readonly BusLine[] _buses;
    private readonly Duck[] _ducks;
    private readonly List<Playing> _playing = new(128);
    private readonly List<Voice> _voices = new(MostVoices * 2);
    private readonly Stack<Voice> _spare = new(MostVoices * 2);
    private readonly Limiter _limiter = new();
    private volatile bool _isSilent = true;
    /// <summary>
    /// Running totals of commands: enqueued, released by the last commit, and carried out. The game
    /// writes the first two and the rendering side the third, so only the middle one needs volatile
    /// access.
    /// </summary>
    private long _asked,
        _given,
        _taken;

    /// <summary>Until this time no sound ends by itself. Without output, nothing else matters.</summary>
    private double _restsUntil = double.NegativeInfinity;
    /// <summary>
    /// The shock jumps to 1 and falls by the recovery per frame; the deafness chases it and is what
    /// the buses receive.
    /// </summary>
    private double _shock,
        _recovery,
        _deaf;

    private enum Order
    {
        Start,
        Set,
        Place,
        Stop,
        Listen,
    }

    private readonly record struct Command(Order Order, Playing? Playing, int Number, float Value, Vector3 Place, Listener Listener);

    public Mixer(Mix? mix)
    {
        _buses = [.. (mix?.All<Bus>() ?? []).Select(b => new BusLine(b.Name, b.Level))];
        if (_buses.Length == 0)
            _buses = [new BusLine("World", 0)];
        _ducks = [.. mix?.All<Duck>() ?? []];
        for (int i = 0; i < MostVoices * 2; i++)
            _spare.Push(new());
    }

    /// <summary>The master volume.</summary>
    public readonly Volume Master = new();

    /// <summary>Nobody listens: time passes, but no samples are read.</summary>
    public bool IsSilent
    {
        get => _isSilent;
        set => _isSilent = value;
    }

    public double Time { get; private set; }

    public Listener Listener { get; private set; } = new(Vector3.Zero, Vector3.UnitZ, Vector3.UnitX);

    public Dice Dice { get; } = new(1);

    public int VoiceCount => _voices.Count;

    /// <summary>
    /// The lambda captures the name and so allocates, which is why the rendering path uses BusNamed
    /// instead.
    /// </summary>
    public BusLine? BusOf(string name) => Array.Find(_buses, b => b.Name == name);

    // Called by the game. Changes are collected and take effect together at the end of the frame.

    public void Start(Playing playing, int start) => Give(new(Order.Start, playing, start, 0, default, default));

    public void Set(Playing playing, int parameter, float value) => Give(new(Order.Set, playing, parameter, value, default, default));

    public void Place(Playing playing, Vector3 place) => Give(new(Order.Place, playing, 0, 0, place, default));

    public void Stop(Playing playing) => Give(new(Order.Stop, playing, 0, 0, default, default));

    public void Listen(in Listener listener) => Give(new(Order.Listen, null, 0, 0, default, listener));

    /// <summary>
    /// The count is a plain increment, so all commands and the commit must come from one thread.
    /// </summary>
    private void Give(in Command command)
    {
        _commands.Enqueue(command);
        _asked++;
    }

    /// <summary>The frame is complete.</summary>
    public void Commit() => Volatile.Write(ref _given, _asked);

    // Called by the audio thread.

    /// <summary>Fills the buffer with interleaved stereo samples.</summary>
    public void Render(Span<float> output)
    {
        // A buffer of 1000 samples becomes blocks of 240, 240 and 20 frames. Commands are obeyed
        // before each of them, so a commit can take effect in the middle of a buffer.
        for (; output.Length > 0; output = output[Math.Min(output.Length, MostFrames * 2)..])
            RenderBlock(output[..Math.Min(output.Length, MostFrames * 2)]);
    }

    /// <summary>Lets time pass without output.</summary>
    public void Pass(double seconds)
    {
        Obey();
        Advance((int)(seconds * Rate));
    }

    private void RenderBlock(Span<float> output)
    {
        Obey();
        var frames = output.Length / 2;
        foreach (var playing in _playing)
            playing.Advance(this, frames);
        foreach (var bus in _buses)
            bus.Sum.AsSpan(0, output.Length).Clear();
        // Runs backwards because Free moves the last voice into the gap, and that one has already
        // been mixed.
        for (int i = _voices.Count - 1; i >= 0; i--)
        {
            var voice = _voices[i];
            // A voice that gives way starts at 0.75 and is mixed at 0.5, 0.25 and 0. It is freed
            // only after the block at 0, in which its gain ramps down to silence, so it ends
            // without a click.
            if (voice.Fade < 1)
                voice.Fade = Math.Max(0, voice.Fade - 0.25f);
            voice.Add(voice.Owner.Event.Bus.Sum.AsSpan(0, output.Length), voice.Owner.Heard);
            if (voice.IsOver || voice.Fade <= 0 || voice.Owner.Fade <= 0)
                Free(i);
        }
        // Must follow the loop over the voices, since an instance goes on only while its count of
        // voices is above 0.
        DropEnded();
        Time += (double)frames / Rate;

        output.Clear();
        // The explosion itself is still audible. The hearing is reduced within a fifth of a second and returns slowly.
        _shock = Math.Max(0, _shock - _recovery * frames);
        // Rises by 6% of the difference per block, about 92% of the way after 40 full blocks. Once
        // it meets the falling shock it simply follows it down.
        _deaf = _shock > _deaf ? _deaf + (_shock - _deaf) * 0.06 : _shock;
        foreach (var bus in _buses)
            bus.AddTo(output, bus.Name == "Interface" ? 0 : _deaf);
        var master = Master.Value;
        if (master != 1)
            foreach (ref var sample in output)
                sample *= master;
        // Runs last so that it also covers what the master volume has raised.
        _limiter.Run(output);
    }

    private void Advance(int frames)
    {
        var seconds = (double)frames / Rate;
        // Nothing can end before this time, so the instances need no visit. With no instances it
        // is positive infinity, and only the clock moves.
        if (Time + seconds < _restsUntil)
        {
            Time += seconds;
            return;
        }
        foreach (var playing in _playing)
            playing.Advance(this, frames);
        // The clock moves before the check here, because without output an instance ends by
        // comparing its end with the mixer's time.
        Time += seconds;
        DropEnded();
        _restsUntil = double.PositiveInfinity;
        foreach (var playing in _playing)
            _restsUntil = Math.Min(_restsUntil, playing.RestsUntil);
    }

    /// <summary>
    /// Closes the gaps in place and keeps the order: if the second of three has ended, the third
    /// moves to index 1 and one entry is cut off. GoesOn also records the end that the game reads.
    /// </summary>
    private void DropEnded()
    {
        var kept = 0;
        for (int i = 0; i < _playing.Count; i++)
            if (_playing[i].GoesOn(this))
                _playing[kept++] = _playing[i];
            else
                _playing[i].IsListed = false;
        _playing.RemoveRange(kept, _playing.Count - kept);
    }

    private void Obey()
    {
        // Commands beyond this count stay queued even if they are already visible, so half a frame
        // is never applied.
        var given = Volatile.Read(ref _given);
        for (; _taken < given && _commands.TryDequeue(out var command); _taken++)
        {
            // These orders can change when a sound ends, so the next Advance has to look at all
            // instances again.
            if (command.Order is Order.Start or Order.Set or Order.Stop)
                _restsUntil = double.NegativeInfinity;
            switch (command.Order)
            {
                case Order.Start:
                    Begin(command.Playing!, command.Number);
                    break;
                case Order.Set:
                    command.Playing!.Set(command.Number, command.Value);
                    break;
                case Order.Place:
                    (command.Playing!.Place, command.Playing.HasPlace) = (command.Place, true);
                    break;
                case Order.Stop:
                    command.Playing!.StopNow();
                    break;
                default:
                    Listener = command.Listener;
                    break;
            }
        }
    }

    private void Begin(Playing playing, int start)
    {
        // A restarted sound plays from its beginning.
        for (int i = 0; i < _voices.Count; i++)
            if (ReferenceEquals(_voices[i].Owner, playing))
                _voices[i].Fade = Math.Min(_voices[i].Fade, 0.75f);
        // Comes before the check of the gap because Skip reports the start number that is set here
        // as ended.
        playing.Begin(start);
        var what = playing.Event;
        // A skipped start leaves the latest time alone. With a gap of 0.1 s and starts at 0, 0.06
        // and 0.12 s, the second is skipped and the third plays.
        if (Time - what.LatestTime < what.Group.Gap && Vector3.Distance(what.LatestPlace, playing.Place) < 1)
        {
            playing.Skip();
            return;
        }
        (what.LatestTime, what.LatestPlace) = (Time, playing.Place);
        // A restarted instance may still be listed, and a second entry would advance it twice per
        // block.
        if (!playing.IsListed)
            _playing.Add(playing);
        playing.IsListed = true;
    }

    /// <summary>
    /// Called back from Playing.Advance while the instances are being enumerated, so it must not
    /// change that list. If the pool is empty, the variant is dropped.
    /// </summary>
    public void Add(Playing owner, LoadedLayer layer, Take take, float gain, double pitch, int wait)
    {
        var group = owner.Event.Group;
        GiveWay(group, group.Voices);
        GiveWay(null, MostVoices);
        if (!_spare.TryPop(out var voice))
            return;
        voice.Begin(owner, layer, take, gain, pitch, wait);
        _voices.Add(voice);
        owner.Voices++;

        foreach (var duck in _ducks)
            if (duck.When == group.Name)
                BusNamed(duck.Bus)?.StepBack(duck);
        // The product is the recovery time in seconds. At 2 s the shock loses 0.0025 per full
        // block and is gone after 400 blocks; a newer blast restarts it at 1 with its own time.
        if (group.Deafens * owner.Strength is > 0 and var seconds)
            (_shock, _recovery) = (1, 1 / (seconds * Rate));
    }

    private BusLine? BusNamed(string name)
    {
        foreach (var bus in _buses)
            if (bus.Name == name)
                return bus;
        return null;
    }

    private void Free(int i)
    {
        var voice = _voices[i];
        voice.Owner.Voices--;
        _voices[i] = _voices[^1];
        _voices.RemoveAt(_voices.Count - 1);
        _spare.Push(voice);
    }

    // Fades out the least important sound within a few blocks.
    private void GiveWay(Group? group, int most)
    {
        var sounding = 0;
        Voice? least = null;
        foreach (var voice in _voices)
        {
            // Voices already giving way do not count, otherwise they would be chosen again and
            // hold up room that is about to be free.
            if (voice.Fade < 1 || group != null && !ReferenceEquals(voice.Owner.Event.Group, group))
                continue;
            sounding++;
            if (least == null || MattersLess(voice, least))
                least = voice;
        }
        // One voice is enough, since each call makes room for one. The limit must be at least 1,
        // or there may be no voice to choose.
        if (sounding >= most)
            least!.Fade = 0.75f;

        static bool MattersLess(Voice a, Voice b)
        {
            var order = a.Owner.Event.Group.Priority.CompareTo(b.Owner.Event.Group.Priority);
            // Loudness only decides between equal priorities. It is the level of the voice's last
            // block, or its starting gain before the first.
            return order != 0 ? order < 0 : a.Loudness < b.Loudness;
        }
    }
}
