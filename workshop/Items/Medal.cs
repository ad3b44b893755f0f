/*
 * Writes a medal as figure text, layer by layer, and lets Figure parse the result. The grade
 * decides the ornaments, while the pin, emblem and text attributes decide which other layers exist
 * and where they sit. All positions and sizes pass through the same centre and scale, so the
 * composition moves and shrinks as one.
 */
using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>Composes the figures of medals and badges: a ribbon, a plate, an emblem and a year, in the metal of their grade.</summary>
public static class Medal
{
    /// <summary>Higher grades have a richer outline.</summary>
    private enum Grade
    {
        /// <summary>
        /// Keep the order from low to high, because Build compares grades with &lt; and &gt;=. The
        /// names must match the metal attribute, apart from case.
        /// </summary>
        Bronze,
        Silver,
        Gold,
        Elite,
        Platinum,
        Diamond,
    }

    private const string Ribbon =
        "A P -17 -52 17 -52 22 -14 -22 -14 ; b P -9 -52 -4 -52 -5 -14 -11 -14 + P 9 -52 4 -52 5 -14 11 -14 ; M B 0 -16 24 7 3";

    /// <summary>Reads a text such as "medal #ribbon #stripe #gem metal=gold plate=round emblem=star text=2018 pin=1".</summary>
    public static Figure Build(Art art)
    {
        var grade = Enum.Parse<Grade>(art.Text("metal", "gold"), ignoreCase: true);
        var isPin = art.Text("pin") != "";
        var emblem = art.Text("emblem");
        var text = art.Text("text");
        // Without a pin the plate moves down by 13 to make room for the ribbon, and a Diamond pin
        // moves down by 6 for its crown.
        float middle = !isPin ? 13
            : grade >= Grade.Diamond ? 6
            : 0,
            size = !isPin ? 0.86f
            : grade < Grade.Gold ? 1.12f
            : 1;
        var layers = new List<string>();
        if (!isPin)
            layers.Add(Ribbon);
        if (grade >= Grade.Diamond)
            layers.Add($"=capcrown 0 {At(-3)} {Text(size)}");
        if (grade is Grade.Platinum or Grade.Diamond)
            layers.Add($"=capwings 0 {At(0)} {Text(size)}");
        if (grade is Grade.Gold or Grade.Elite)
            layers.Add($"=caplaurel 0 {At(0)} {Text(size * 0.95f)}");
        layers.Add($"={art.Text("plate", "round")}plate 0 {At(0)} {Text(size)}");
        if (emblem != "")
            layers.Add(
                $"={emblem} 0 {At(text == "" ? 0 : -5)} {Text(size * art.Number("size", 0.42f))}{(art.Text("cast") != "" ? " m" : "")}"
            );
        // Longer texts get a bar that grows with them: "2018" on a ribbon medal is (4 * 8.6 + 8) *
        // 0.86 = 36.46 wide. One or two characters stand directly on the plate, larger if there is
        // no emblem.
        if (text.Length > 2)
        {
            layers.Add($"A B 0 {At(24)} {Text((text.Length * 8.6f + 8) * size)} {Text(15 * size)} 3");
            layers.Add($"w T {Text(9 * size)} 0 {At(24)} {text} .15");
        }
        else if (text != "")
            layers.Add(emblem != "" ? $"M+ T {Text(20 * size)} 0 {At(18)} {text} .19" : $"M+ T {Text(36 * size)} 0 {At(0)} {text} .19");
        if (grade >= Grade.Elite)
            layers.Add($"C P* {Text(26 * size)} {At(18)} {Text(31 * size)} {At(23)} {Text(26 * size)} {At(28)} {Text(21 * size)} {At(23)}");
        return new Figure(string.Join(" ; ", layers));

        string At(float down) => Text(middle + down * size);
    }

    /// <summary>
    /// The invariant culture keeps decimal commas out of the figure text.
    /// </summary>
    private static string Text(float value) => value.ToString("0.##", System.Globalization.CultureInfo.InvariantCulture);
}
