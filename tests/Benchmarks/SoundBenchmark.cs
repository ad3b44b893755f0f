using System.Diagnostics;
using Korvanth.Engine.Sounds;

namespace Benchmarks;

/// <summary>The mixer during a busy fight. It must never be late and should not allocate memory.</summary>
public sealed class SoundBenchmark : IBenchmark
{
    private const int Voices = 30;

    public string Name => "sound";

    private sealed class Hum : SoundRecipe
    {
        public override IEnumerable<SoundEvent> Events() =>
            [new(Path, "Around", new Layer(1, dice => Tones.Noise(dice, 1)) { Loops = true }) { EndsAt = "stop:1" }];
    }

    public void Run(Results results)
    {
        var row = new SoundRow(new Hum { Path = "event:/Hum" }, "");
        var group = new Group { Reach = 60, Voices = Voices };
        var mixer = new Mixer(null) { IsSilent = false };
        var set = row.SetOf(row.Events[0].Layers[0]);
        set.Get();
        var hum = new LoadedEvent([(row.Events[0], [set])], group, mixer.BusOf("World")!, new Volume());
        for (int i = 0; i < Voices; i++)
        {
            var playing = new Playing(hum);
            mixer.Place(playing, new(i - 15, 0, 5));
            mixer.Start(playing, 1);
        }
        mixer.Commit();
        var block = new float[Mixer.MostFrames * 2];
        for (int i = 0; i < 400; i++)
            mixer.Render(block);
        var times = new double[2000];
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < times.Length; i++)
        {
            var start = Stopwatch.GetTimestamp();
            mixer.Render(block);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        }
        results.AlwaysAtMost(0, "memory a block", (GC.GetAllocatedBytesForCurrentThread() - before) / (double)times.Length, "bytes");
        Array.Sort(times);
        results.AtMost(500, $"block of 5 ms with {mixer.VoiceCount} voices", times[times.Length / 2], "µs");
    }
}
