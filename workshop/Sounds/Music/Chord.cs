namespace Korvanth.Workshop.Sounds;

/// <summary>
/// A chord such as F#m7 or A/C#. Its notes are in the order root, third, fifth, seventh (or sixth), ninth (or thirteenth).
/// </summary>
public sealed record Chord(int Root, int Bass, int[] Tones)
{
    private static readonly IReadOnlyDictionary<string, int[]> _kinds = new Dictionary<string, int[]>
    {
        [""] = [0, 4, 7, 12, 14],
        ["m"] = [0, 3, 7, 12, 14],
        ["6"] = [0, 4, 7, 9, 14],
        ["m6"] = [0, 3, 7, 9, 14],
        ["7"] = [0, 4, 7, 10, 14],
        ["m7"] = [0, 3, 7, 10, 17],
        ["maj7"] = [0, 4, 7, 11, 16],
        ["69"] = [0, 4, 7, 9, 14],
        ["m9"] = [0, 3, 7, 10, 14],
        ["maj9"] = [0, 4, 7, 11, 14],
        ["9sus"] = [0, 5, 7, 10, 14],
        ["13"] = [0, 4, 7, 10, 21],
        ["7b9"] = [0, 4, 7, 10, 13],
        ["sus4"] = [0, 5, 7, 12, 14],
        ["5"] = [0, 7, 12, 19, 24],
    };

    public static Chord Parse(string name)
    {
        var parts = name.Split('/');
        var letters = parts[0].Length > 1 && parts[0][1] is '#' or 'b' ? 2 : 1;
        if (!_kinds.TryGetValue(parts[0][letters..], out var tones))
            throw new FormatException(
                $"\"{name}\": there is no chord \"{parts[0][letters..]}\"; known are {string.Join(", ", _kinds.Keys)}."
            );

        var root = Note.Key(parts[0][..letters] + "0");
        return new Chord(root, parts.Length > 1 ? Note.Key(parts[1] + "0") : root, tones);
    }

    /// <summary>
    /// The requested notes (1, 3, 5, 7, 9) within the octave above the lowest key. All chords use the same octave, so each voice moves to a
    /// near note of the next chord. If open is true, the second highest note is an octave lower, as on a guitar.
    /// </summary>
    public int[] Voice(string wanted, int lowest, bool open = false)
    {
        int[] keys = [.. wanted.Select(c => Above(lowest, Root + Tones["13579".IndexOf(c)])).Distinct().Order()];
        if (open && keys.Length > 2)
            keys[^2] -= 12;
        return [.. keys.Order()];
    }

    /// <summary>A bass note: 1 is the bass, 8 its octave, and other numbers are notes of the chord above it.</summary>
    public int Low(char step, int lowest) =>
        step switch
        {
            '1' => Above(lowest, Bass),
            '8' => Above(lowest, Bass) + 12,
            _ => Above(Above(lowest, Bass), Root + Tones["13579".IndexOf(step)]),
        };

    private static int Above(int lowest, int key) => lowest + ((key - lowest) % 12 + 12) % 12;
}
