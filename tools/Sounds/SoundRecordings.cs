/*
 * Writes sounds as wave files into out/. Make takes the words in turn: a path that begins with
 * event:/ goes to SaveTakes, which saves the single takes of events, and other words must name a
 * scene, which Record plays and saves as a whole. An unknown word ends the run, but files of
 * earlier words remain.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Tools.Sounds;

/// <summary>Records the <see cref="SoundScenes"/> to files.</summary>
internal static class SoundRecordings
{
    public static bool Make(Studio studio, string[] words)
    {
        foreach (var word in words)
            if (word.StartsWith("event:/", StringComparison.Ordinal))
                SaveTakes(word);
            else if (SoundScenes.All.TryGetValue(word, out var scene))
                Record(studio.App, word, scene);
            else
            {
                Console.WriteLine($"There is no moment \"{word}\". There are: {string.Join(", ", SoundScenes.All.Keys)}.");
                return false;
            }
        // Without words nothing is recorded, which counts as a failure.
        return words.Length > 0;
    }

    private static void Record(App client, string name, Func<App, Wave> scene)
    {
        // Tables can share a bank, so duplicates are removed before loading.
        string[] banks = [.. Assets.LoadAll<SoundTable>("").Select(t => t.Bank).Distinct()];
        foreach (var bank in banks)
            Audio.LoadBank(bank);
        AudioWorld.Current.Mixer.IsSilent = false;
        // Fetches the takes of all layers in parallel beforehand, so that the scene does not have
        // to do it one by one while it runs.
        Parallel.ForEach(
            Assets.LoadAll<SoundTable>("").SelectMany(t => t.Rows).SelectMany(r => r.Events.SelectMany(e => e.Layers.Select(r.SetOf))),
            s => s.Get()
        );
        var wave = scene(client);
        Console.WriteLine($"out/{name}.wav: {wave.Seconds:0} s, {Loudness.Whole(wave):0.0} LUFS, peak {wave.Peak:0.00}");
        // Comes after the measurement, so the printed loudness does not include the fade.
        wave.FadeOut(0.4).Save($"out/{name}.wav");
        // Sounds that are still playing must not be part of the next recording.
        foreach (var bank in banks)
            Audio.UnloadBank(bank);
    }

    private static void SaveTakes(string path)
    {
        // The path is a beginning: "event:/Weapons/AKR/" saves all events below it.
        foreach (var row in Assets.LoadAll<SoundTable>("").SelectMany(t => t.Rows))
        foreach (var sound in row.Events.Where(e => e.Path.StartsWith(path, StringComparison.Ordinal)))
        foreach (var (number, layer) in sound.Layers.Index())
        foreach (var (take, made) in row.SetOf(layer).Get().Index())
        {
            // Take 2 of layer 0 of "event:/Weapons/AKR/Shot" becomes
            // "out/Weapons.AKR.Shot.0.2.wav". The numbers keep layers and takes from overwriting
            // each other.
            var file = $"out/{sound.Path["event:/".Length..].Replace('/', '.')}.{number}.{take}.wav";
            Console.WriteLine($"{file}: {made.Seconds:0.00} s, {made.Loudness + sound.Layers[number].Level:0.0} LUFS at full level");
            made.ToWave().Save(file);
        }
    }
}
