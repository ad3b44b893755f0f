/*
 * Collects timed actions and plays them through the mixer to get a stereo recording. At, Play and
 * Hold only add to one shared list and return the same object, so calls can be chained. Run then
 * sorts the list by time and steps the client and the mixer together, block by block.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Tools.Sounds;

/// <summary>Starts sounds at given times and records what a player would hear.</summary>
internal sealed class SoundScript(App client)
{
    private readonly List<(double Time, Action Do)> _lines = [];

    public static IEnumerable<string> Paths =>
        Assets.LoadAll<SoundTable>("").SelectMany(t => t.Rows).SelectMany(r => r.Events).Select(e => e.Path).Distinct();

    public SoundScript At(double time, Action action)
    {
        _lines.Add((time, action));
        return this;
    }

    public SoundScript Play(double time, string path, Vector3? place = null, params (string, double)[] values) =>
        At(time, () => Start(path, place, values));

    /// <summary>Starts an event that runs until a parameter ends it.</summary>
    public SoundScript Hold(double time, double seconds, string path, Vector3? place = null, params (string, double)[] values)
    {
        AudioInstance? held = null;
        // Both actions share the variable, so the end reaches the sound that the start made. The
        // sort in Run is stable, which keeps the start first even if seconds is 0.
        return At(time, () => held = Start(path, place, values)).At(time + seconds, () => End(held!));
    }

    public static AudioInstance Start(string path, Vector3? place = null, params (string, double)[] values)
    {
        var sound = Audio.Create(path);
        if (place is { } there)
            sound.SetPosition(there);
        Set(sound, values);
        sound.Start();
        return sound;
    }

    public static void Set(AudioInstance sound, params (string Name, double Value)[] values)
    {
        foreach (var (name, value) in values)
            sound.Set(name, (float)value);
    }

    public static void End(AudioInstance sound) => sound.Set(sound.Loaded!.EndsBy, sound.Loaded.EndsAt);

    public Wave Run(double seconds)
    {
        var wave = new Wave(seconds, 2);
        var block = new float[Mixer.MostFrames * 2];
        var lines = new Queue<(double Time, Action Do)>(_lines.OrderBy(l => l.Time));
        // Only whole blocks are rendered; a shorter rest at the end of the wave is not written.
        for (int at = 0; at + Mixer.MostFrames <= wave.Length; at += Mixer.MostFrames)
        {
            // An action runs before the first block that begins at or after its time, so it can be
            // late by almost one block.
            while (lines.TryPeek(out var line) && line.Time * Wave.Rate <= at)
                lines.Dequeue().Do();
            client.Step((double)Mixer.MostFrames / Wave.Rate);
            AudioWorld.Current.Mixer.Render(block);
            // The block holds left and right samples in turn.
            for (int i = 0; i < Mixer.MostFrames; i++)
                (wave.Channels[0][at + i], wave.Channels[1][at + i]) = (block[2 * i], block[2 * i + 1]);
        }
        return wave;
    }
}
