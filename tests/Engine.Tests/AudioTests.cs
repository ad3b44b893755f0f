/*
 * Tests sounds from loading a bank to the samples that a player would hear. NewClient supplies the
 * mix and a bank whose events come from the Tone recipe. Some tests only step frames and look at
 * IsPlaying or the trace, while others use Record, which renders the mixer in step with the
 * client's frames, and compare loudness with Level. A bank has to be loaded before its events can
 * be created by path.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Tests.Engine;

public class AudioTests
{
    /// <summary>Three events of different kinds with the same tone.</summary>
    private sealed class Tone : SoundRecipe
    {
        /// <summary>
        /// The name of a parameter and the value at which the loop ends. A row of the bank can
        /// replace it with an attribute of the same name, as the last test does.
        /// </summary>
        public string EndsAt = "stop:1";

        public override IEnumerable<SoundEvent> Events() =>
            [
                Event("/Short", "Near", 1, _ => Tones.Sine(0.5, 440).FadeOut(0.1)),
                new(Path + "/Loop", "Flat", new Layer(1, _ => Tones.Sine(1, 440)) { Loops = true }) { EndsAt = EndsAt, Fade = 0.2 },
                new(Path + "/Burst", "Flat", new Layer(2, _ => Tones.Sine(0.03, 1000).Shape(Curves.Hit(0.001, 0.006))))
                {
                    // One shot follows another every 0.1 seconds until stop_burst is 1.
                    Every = Curve.Lines((0, 0.1)),
                    EndsAt = "stop_burst:1",
                },
            ];
    }

    /// <summary>
    /// Under takes the beginning of a path: "event:/T/L" covers event:/T/Loop. Sounds of the group
    /// Near are not heard beyond a distance of 40.
    /// </summary>
    private const string Mix = """
        <Mix>
          <Bus Name="World"/>
          <Group Name="Flat" Loudness="-20"/>
          <Group Name="Near" Loudness="-20" Near="2" Reach="40"/>
          <Vca Path="vca:/tones" Buses="World" Under="event:/T/L"/>
        </Mix>
        """;

    private static Client NewClient(string row = """<Tone Path="event:/T"/>""") =>
        new(null, ("Sounds/Mix", Mix), ("Sounds/Test", $"""<Sounds Bank="Test">{row}</Sounds>"""));

    /// <summary>Records what a player hears from now on, while the client's frames continue.</summary>
    private static Wave Record(Client client, double seconds, Action<double>? each = null)
    {
        var mixer = AudioWorld.Current.Mixer;
        mixer.IsSilent = false;
        // All variants are made beforehand, so that none is still missing when the recording needs
        // it.
        Parallel.ForEach(
            Assets.LoadAll<SoundTable>("").SelectMany(t => t.Rows).SelectMany(r => r.Events.SelectMany(e => e.Layers.Select(r.SetOf))),
            s => s.Get()
        );
        var wave = new Wave(seconds, 2);
        // The block holds 800 samples for each side, left and right in turn. One frame is stepped
        // for each block, so the game and the recording advance together.
        var block = new float[1600];
        for (int at = 0; at < wave.Length; at += 800)
        {
            // The callback gets the time at which the block begins and runs before the frame, so a
            // sound it starts can already be in this block.
            each?.Invoke((double)at / Wave.Rate);
            client.Step();
            mixer.Render(block);
            for (int i = 0; i < 800 && at + i < wave.Length; i++)
                (wave.Channels[0][at + i], wave.Channels[1][at + i]) = (block[2 * i], block[2 * i + 1]);
        }
        return wave;
    }

    /// <summary>
    /// The root of the mean square of one channel between two times in seconds, which must lie
    /// within the recording. Channel 0 is left and 1 is right.
    /// </summary>
    private static double Level(Wave wave, double from, double to, int channel = 0) =>
        Math.Sqrt(wave.Channels[channel][(int)(from * Wave.Rate)..(int)(to * Wave.Rate)].Average(x => (double)x * x));

    [Fact]
    public void Sounds_can_be_played_while_their_bank_is_loaded()
    {
        using var client = NewClient();
        var tone = Audio.GetEvent("event:/T/Short");
        // An event looked up before its bank is loaded can be started without an exception, it
        // just does not play. Audio.Create with a path throws instead.
        tone.Create().Start();
        Assert.False(tone.IsValid || tone.Create().IsPlaying);
        Assert.Throws<ArgumentException>(() => Audio.Create("event:/T/Short"));
        Audio.LoadBank("Test");
        Assert.True(tone.IsValid);
        Assert.Contains("event:/T/Short", Assert.Throws<ArgumentException>(() => Audio.Create("event:/T/Shirt")).Message);
        Assert.Equal((0.5f, 1f, 0.03f), (tone.Length, Audio.GetEvent("event:/T/Loop").Length, Audio.GetEvent("event:/T/Burst").Length));
        Assert.Equal(tone.GetParameter("distance"), Audio.GetEvent("event:/T/Loop").GetParameter("distance"));
        // The error must be announced before it is logged, because an unexpected one fails the
        // test when the client is disposed.
        client.Expect("no parameter \"stop\"");
        Assert.Equal(-1, tone.GetParameter("stop"));
        Audio.UnloadBank("Test");
        Assert.False(tone.IsValid);
    }

    [Fact]
    public void Without_a_device_sounds_are_still_traced()
    {
        using var client = NewClient();
        Audio.LoadBank("Test");
        _ = Audio.GetEvent("event:/T/Short").Length;
        var (single, loop) = (Audio.Create("event:/T/Short"), Audio.Create("event:/T/Loop"));
        single.Start();
        single.Release();
        loop.Start();
        loop.Release();
        // 29 frames are 0.48 seconds, just short of the single sound's half second. Five more take
        // it past its end. The loop fades for 12 frames after its parameter is set, so it still
        // plays after 5 and has ended after 17.
        client.Step(29);
        Assert.True(single.IsPlaying && loop.IsPlaying);
        // Only the loop is an orphan: it was released and nothing has told it to end, while the
        // single sound ends by itself. Setting the parameter takes it off the list.
        Assert.Equal([loop], Audio.Orphans);
        loop.Set("stop", 1);
        client.Step(5);
        Assert.True(!single.IsPlaying && loop.IsPlaying && Audio.Orphans.Count == 0);
        client.Step(12);
        Assert.False(loop.IsPlaying);
        loop.Set("stop", 0);
        // The loop has already ended, so this adds no second End to the trace below.
        loop.StopNow();
        single.Start();
        Assert.True(single.IsPlaying);
        Assert.Equal(
            "Start Release Start Release Parameter End End Parameter Start",
            string.Join(' ', Audio.Trace.Where(t => t.Moment != AudioMoment.Position).Select(t => t.Moment))
        );
        Assert.Equal(
            ("event:/T/Loop", "stop", 1f),
            Audio.Trace.Where(t => t.Moment == AudioMoment.Parameter).Select(t => (t.Path, t.Parameter, t.Value)).First()
        );
    }

    /// <summary>Nothing has asked for the length of its variants yet, like on a server, whose bots fire all the time.</summary>
    [Fact]
    public void Without_a_device_a_burst_ends_after_its_last_shot()
    {
        using var client = NewClient("""<Tone Path="event:/Unheard"/>""");
        Audio.LoadBank("Test");
        var burst = Audio.Create("event:/Unheard/Burst");
        burst.Start();
        client.Step(20);
        Assert.True(burst.IsPlaying);
        burst.Set("stop_burst", 1);
        // The number of frames until the end is not fixed here, so frames are stepped until the
        // burst stops.
        Patience.Until(() => !burst.IsPlaying, () => client.Step());
    }

    [Fact]
    public void A_sound_has_a_direction_and_is_quieter_at_a_distance()
    {
        using var client = NewClient();
        Audio.LoadBank("Test");
        var eye = new SceneObject("Eye", typeof(Camera)) { Tag = "MainCamera" };
        // Records one tone for 0.7 seconds, longer than the tone itself, so that it does not reach
        // into the next recording. Without a place the sound has no direction and both sides are
        // equal.
        double[] Hear(Vector3? place)
        {
            var sound = Audio.Create("event:/T/Short");
            if (place is { } p)
                sound.SetPosition(p);
            sound.Start();
            var wave = Record(client, 0.7);
            return [Level(wave, 0.1, 0.3), Level(wave, 0.1, 0.3, 1)];
        }
        // The third place is within the reach of 40 and must be faint, while the last is beyond it
        // and must be exactly silent.
        var (flat, right, far, gone) = (Hear(null), Hear(new(3, 0, 0)), Hear(new(0, 0, 25)), Hear(new(0, 0, 50)));
        Assert.Equal(flat[0], flat[1], 4);
        Assert.True(flat[0] > 0.03 && right[1] > right[0] * 2 && far[0] is > 0 && far[0] < flat[0] / 4 && gone[0] == 0);
        eye.Transform.EulerAngles = new(0, 180, 0);
        client.Step();
        var turned = Hear(new(3, 0, 0));
        Assert.True(turned[0] > turned[1] * 2);
    }

    [Fact]
    public void Parameters_fade_loops_out_and_stop_bursts()
    {
        using var client = NewClient();
        Audio.LoadBank("Test");
        var (loop, burst) = (Audio.Create("event:/T/Loop"), Audio.Create("event:/T/Burst"));
        var wave = Record(
            client,
            2,
            time =>
            {
                if (time == 0)
                    loop.Start();
                // The callback runs about every 0.017 seconds, so the tolerance picks a single
                // frame.
                if (Math.Abs(time - 1) < 0.001)
                    loop.Set("stop", 1);
            }
        );
        Assert.True(Level(wave, 0.1, 0.3) > 0.03 && Math.Abs(Level(wave, 0.01, 0.21) / Level(wave, 0.7, 0.9) - 1) < 0.01);
        // The fade that begins at 1 second is over at 1.2, before the measured part.
        Assert.True(Level(wave, 1.25, 1.5) < 1e-5 && !loop.IsPlaying);

        burst.Start();
        wave = Record(
            client,
            1.5,
            time =>
            {
                // The burst is stopped halfway between the shots at 0.4 and 0.5, so the shots at
                // 0, 0.1, 0.2, 0.3 and 0.4 remain: five.
                if (Math.Abs(time - 0.45) < 0.009)
                    burst.Set("stop_burst", 1);
            }
        );
        var shots = Enumerable.Range(0, 15).Count(i => Level(wave, i * 0.1, i * 0.1 + 0.09) > 0.003);
        Assert.Equal(5, shots);
        Audio.GetBus("vca:/tones").Volume = 0;
        // The parameter is still 1 from before, a value at which the loop ends, so it is set back
        // before the loop starts again.
        loop.Set("stop", 0);
        loop.Start();
        Assert.Equal(0, Level(Record(client, 0.3), 0.1, 0.3));
    }

    [Fact]
    public void The_mixer_runs_on_the_thread_of_the_sound_card()
    {
        using var client = NewClient();
        Audio.LoadBank("Test");
        _ = Audio.GetEvent("event:/T/Loop").Length;
        var mixer = AudioWorld.Current.Mixer;
        if (!SoundDevice.Open(mixer))
            return; // there is no sound card
        var loop = Audio.Create("event:/T/Loop");
        loop.Start();
        // The device renders on its own thread, so the voice appears at a moment that the frames
        // do not determine.
        Patience.Until(() => mixer.VoiceCount > 0, () => client.Step());
        Assert.Equal(1, mixer.VoiceCount);
        SoundDevice.Close(mixer);
    }

    [Fact]
    public void An_endless_sound_without_an_end_parameter_does_not_load()
    {
        using var client = NewClient("""<Tone Path="event:/T" EndsAt=""/>""");
        Assert.Contains("event:/T/Loop loops or repeats", Assert.Throws<ContentException>(() => Audio.LoadBank("Test")).Message);
    }
}
