using System.Globalization;
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>
/// A sound of the menu: a few notes on an instrument of the music. Going forward rises, going back falls. Frequent sounds are short and
/// soft.
/// </summary>
public sealed class Chime : SoundRecipe
{
    /// <summary>The group in the mix.</summary>
    public string Group = "Click";

    /// <summary>Notes with their start in seconds, such as "D5 A5:0.07 D6:0.14".</summary>
    public string Notes = "";

    /// <summary>The instrument.</summary>
    public string Voice = "Marimba";

    /// <summary>Seconds until a note is damped.</summary>
    public double Hold = 0.3;

    /// <summary>How hard a note is struck, from 0 to 1.</summary>
    public double Force = 0.6;

    /// <summary>How loud a wooden tap, a whoosh and the echo of a hall are.</summary>
    public double Touch,
        Air,
        Room = 0.12;

    /// <summary>The number of recordings. Frequent sounds need several.</summary>
    public int Takes = 1;

    /// <summary>Decibels above the loudness of the group.</summary>
    public double Level;

    /// <summary>Seconds between repeats. The sound repeats until "stop_burst" is 1.</summary>
    public double Every;

    /// <summary>
    /// The sound is only played while this parameter has the value of Only. Other rows with the same path play for other values.
    /// </summary>
    public string By = "";
    public int Only;

    public override IEnumerable<SoundEvent> Events()
    {
        var layer = new Layer(Takes, Make) { Level = Level };
        var sound = new SoundEvent(Path, Group, By == "" ? layer : layer.When(By, Only));
        return [Every > 0 ? sound with { Every = Curve.Lines((0, Every)), EndsAt = SoundParameters.StopBurst + ":1" } : sound];
    }

    private Wave Make(Dice dice)
    {
        var play = Part.Find(Voice);
        var wave = new Wave(0.05, 2);
        var notes = Notes.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(n => n.Split(':')).ToArray();
        for (var i = 0; i < notes.Length; i++)
        {
            var at = notes[i].Length > 1 ? double.Parse(notes[i][1], CultureInfo.InvariantCulture) : 0;
            var pan = notes.Length == 1 ? 0 : 0.5 * i / (notes.Length - 1) - 0.25;
            var note = play(new Note(dice, Note.Hz(notes[i][0]), Hold, dice.Near(Force, 0.06)));
            wave.Mix(note.Shape(t => Math.Exp(-Math.Max(0, t - Hold) / (0.02 + Hold * 0.3))), at, 0.6, pan);
        }
        if (Touch > 0)
            wave.Mix(Drums.Tick(new Note(dice, dice.Near(1480, 0.02), 0.1, 0.6)), 0, Touch);
        if (Air > 0)
            wave.Mix(Pieces.Swish(dice, 0.3, 500, 2600, 0.35), 0, 0.1 * Air);
        return wave.Mix(Space.Hall.Answer(wave.Copy().HighPass(300), 0.9), 0, Room).Trim();
    }
}
