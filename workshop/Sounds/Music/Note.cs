using System.Globalization;
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>A note for an instrument. Force is from 0 to 1. From is the pitch from which a legato note slides, or 0.</summary>
public readonly record struct Note(Dice Dice, double Pitch, double Seconds, double Force = 0.7, double From = 0)
{
    private const string Names = "C.D.EF.G.A.B";

    /// <summary>The number of semitones above C0 for a note such as F#4 or Bb2.</summary>
    public static int Key(string name)
    {
        var key = Names.IndexOf(name[0]);
        var octave = name.AsSpan(1).TrimStart("#b");
        if (key < 0 || !int.TryParse(octave, CultureInfo.InvariantCulture, out var number))
            throw new FormatException($"\"{name}\" is no note; write it like F#4 or Bb2.");

        return key + name.Count(c => c == '#') - name.Count(c => c == 'b') + 12 * number;
    }

    public static double Hz(int key) => 440 * Math.Pow(2, (key - 57) / 12.0);

    public static double Hz(string name) => Hz(Key(name));
}
