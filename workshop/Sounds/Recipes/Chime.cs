using System.Globalization;
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>
/// A sound of the interface: a few notes of our key on an instrument of our music, over a dry touch of wood. Going forward rises,
/// going back falls, and the more often something is heard, the shorter and softer it is.
/// </summary>
public sealed class Chime : SoundRecipe
{
    public string Group = "Click";

    /// <summary>Notes with their seconds after the start, such as "D5 A5:0.07 D6:0.14".</summary>
    public string Notes = "";
    public string Voice = "Marimba";

    /// <summary>Seconds after which a note is damped.</summary>
    public double Hold = 0.3;
    public double Force = 0.6;

    /// <summary>Amounts of a dry wooden touch, of passing air and of the hall around.</summary>
    public double Touch,
        Air,
        Room = 0.12;

    public int Takes = 1;
    public double Level;

    /// <summary>Seconds between repeats, until "stop_burst" is 1: something counts.</summary>
    public double Every;

    /// <summary>Heard only while this parameter has this value; other rows with the same path serve the others.</summary>
    public string By = "";
    public int Only;

    public override IEnumerable<SoundEvent> Events()
    {
        var layer = new Layer(Takes, Make) { Level = Level };
        var sound = new SoundEvent(Path, Group, By == "" ? layer : layer.When(By, Only));
        return [Every > 0 ? sound with { Every = Curve.Lines((0, Every)), EndsAt = "stop_burst:1" } : sound];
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
