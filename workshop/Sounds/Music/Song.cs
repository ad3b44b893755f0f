using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>A piece of music as text: the chords of its bars, and the parts of the instruments.</summary>
public sealed class Song : SoundRecipe
{
    /// <summary>Quarter notes per minute.</summary>
    public double Tempo = 100;

    /// <summary>The share of an eighth that its first half takes: 0.5 is straight, 0.66 a shuffle.</summary>
    public double Swing = 0.5;

    /// <summary>One chord for each bar, or two with a space between them. A | separates bars.</summary>
    public string Chords = "";
    public bool Loop = true;

    /// <summary>For pieces that don't repeat: the seconds in which the last bar fades to 1/e.</summary>
    public double Ending = 0.7;

    [Items]
    public Part[] Parts = [];

    /// <summary>The sound events made from this song. Each plays some of its stems, so that music that changes stays one piece.</summary>
    [Items]
    public View[] Views = [];

    public const int Steps = 16;

    public Chord[][] Bars =>
        field ??= [.. Chords.Split('|').Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Chord.Parse).ToArray())];

    public double Step => 60 / Tempo / 4;

    public double Seconds => Bars.Length * Steps * Step;

    public override IEnumerable<SoundEvent> Events()
    {
        string[] stems = [.. Parts.Select(p => p.Stem).Distinct()];
        var layers = stems.ToDictionary(
            name => name,
            name => new Layer(1, _ => Stem(name)) { Loops = Loop, KeepsLevel = stems.Length > 1 }
        );

        foreach (var view in Views)
        {
            var open = view.Stems.Select(stem =>
                (view.Radio ? Radio(layers[stem.Name]) : layers[stem.Name]) with
                {
                    By = stem.By,
                    Gain = stem.Gain,
                    Level = view.Level,
                }
            );
            yield return new SoundEvent(view.Path, view.Group, [.. open]) { EndsAt = view.EndsAt, Fade = view.Fade };
        }
    }

    /// <summary>Renders one stem in the length of the song. All stems play together and are faded in and out.</summary>
    private Wave Stem(string name)
    {
        var (dry, sent) = (new Wave(Seconds, 2), new Wave(Seconds, 2));
        foreach (var part in Parts.Where(p => p.Stem == name))
        {
            var wave = part.Play(this);
            dry.Mix(wave, 0, 1, part.Pan);
            sent.Mix(wave, 0, part.Room, part.Pan);
        }
        Put(dry, Space.Hall.Answer(sent.HighPass(250)), 0, 0.7);
        if (Loop)
            return dry;

        // The last bar fades out.
        var last = Seconds - Steps * Step;
        return dry.Shape(t => t < last ? 1 : Math.Exp((last - t) / Ending)).Trim();
    }

    private static Layer Radio(Layer stem) =>
        new(1, dice => stem.Make(dice).Mono().HighPass(420).HighPass(420).LowPass(2900).ToPeak(1).Drive(2)) { Loops = stem.Loops };

    /// <summary>Mixes a sound into the stem. In a loop, the part of the sound after the end continues at the beginning.</summary>
    public void Put(Wave on, Wave sound, double at, double gain, double pan = 0)
    {
        if (Loop)
            on.MixAround(sound, at, gain, pan);
        else
            on.Mix(sound, at, gain, pan);
    }

    /// <summary>The time of a sixteenth in seconds.</summary>
    public double Time(int step) => (step + (step % 2 == 1 ? 2 * Swing - 1 : 0)) * Step;
}
