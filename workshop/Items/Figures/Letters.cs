/*
 * Turns a word into the strokes of its letters, as a flat sequence of points in which each two are
 * the ends of one stroke, the form that StrokeShape takes. Letters come from a table of pen paths
 * and are placed side by side, centred on a point and scaled to a height.
 */
namespace Korvanth.Workshop.Items.Figures;

/// <summary>Bold letters made of straight strokes, on a grid of 4 x 6.</summary>
internal static class Letters
{
    /// <summary>
    /// Each pair of digits is a column from 0 to 4 and a row from 0 at the top to 6. A space draws
    /// on to the next point and a bar lifts the pen. A point given twice, as in "26 26", is a dot.
    /// A character without an entry, such as a space or a small letter, throws during enumeration.
    /// </summary>
    private static readonly IReadOnlyDictionary<char, string> _all = new Dictionary<char, string>
    {
        ['A'] = "06 02 20 42 46|04 44",
        ['B'] = "00 30 41 32 02|32 43 45 36 06 00",
        ['C'] = "41 30 10 01 05 16 36 45",
        ['D'] = "00 30 41 45 36 06 00",
        ['E'] = "40 00 06 46|03 33",
        ['F'] = "40 00 06|03 33",
        ['G'] = "41 30 10 01 05 16 36 45 43 23",
        ['H'] = "00 06|40 46|03 43",
        ['I'] = "20 26",
        ['J'] = "40 45 36 16 05",
        ['K'] = "00 06|40 03 46",
        ['L'] = "00 06 46",
        ['M'] = "06 00 23 40 46",
        ['N'] = "06 00 46 40",
        ['O'] = "10 30 41 45 36 16 05 01 10",
        ['P'] = "06 00 30 41 42 33 03",
        ['Q'] = "10 30 41 45 36 16 05 01 10|24 46",
        ['R'] = "06 00 30 41 42 33 03|23 46",
        ['S'] = "41 30 10 01 02 13 33 44 45 36 16 05",
        ['T'] = "00 40|20 26",
        ['U'] = "00 05 16 36 45 40",
        ['V'] = "00 26 40",
        ['W'] = "00 16 23 36 40",
        ['X'] = "00 46|40 06",
        ['Y'] = "00 23 40|23 26",
        ['Z'] = "00 40 06 46",
        ['0'] = "10 30 41 45 36 16 05 01 10",
        ['1'] = "01 20 26|06 46",
        ['2'] = "01 10 30 41 42 06 46",
        ['3'] = "00 40 23 33 44 45 36 16 05",
        ['4'] = "36 30 04 44",
        ['5'] = "40 00 02 32 43 45 36 06",
        ['6'] = "41 30 10 01 05 16 36 45 44 33 03",
        ['7'] = "00 40 16",
        ['8'] = "10 30 41 42 33 13 02 01 10|13 04 05 16 36 45 44 33",
        ['9'] = "43 13 02 01 10 30 41 45 36 16 05",
        ['-'] = "13 33",
        ['!'] = "20 24|26 26",
        ['?'] = "01 10 30 41 42 23 24|26 26",
        ['+'] = "23 23|03 43|21 25",
    };

    public static IEnumerable<Vector2> Lines(string word, Vector2 middle, float height)
    {
        float k = height / 6,
            step = 5.6f;
        float Wide(char c) => c is 'I' or '!' ? 2.2f : step;
        // A letter is 4 wide with a gap of 1.6 after it, and the last gap is not counted. For "AB"
        // that is (11.2 - 1.6) / 2, so A spans -4.8 to -0.8 and B spans 0.8 to 4.8.
        float x = -(word.Sum(Wide) - 1.6f) / 2;
        foreach (char c in word)
        {
            // The narrow characters are drawn in column 2, so they move back to the start of their
            // smaller space.
            float narrow = c is 'I' or '!' ? -2 : 0;
            foreach (string run in _all[c].Split('|'))
            {
                var p = run.Split(' ');
                // Each inner point comes out twice, as the end of one stroke and the start of the
                // next. Taking 3 from the row centres the letter vertically.
                for (int i = 0; i + 1 < p.Length; i++)
                for (int e = 0; e < 2; e++)
                    yield return middle + new Vector2(x + narrow + p[i + e][0] - '0', p[i + e][1] - '0' - 3) * k;
            }
            x += Wide(c);
        }
    }
}
