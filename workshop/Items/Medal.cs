using Korvanth.Workshop.Items.Figures;

namespace Korvanth.Workshop.Items;

/// <summary>Medals and badges: a ribbon, a plate, an emblem and a year, cast in the metal of their grade.</summary>
public static class Medal
{
    private static readonly string[] _grades = ["bronze", "silver", "gold", "elite", "platinum", "diamond"];

    /// <summary>"medal #ribbon #stripe #gem metal=gold plate=round emblem=star text=2018 pin=1"</summary>
    public static Figure Build(Art a)
    {
        int grade = Array.IndexOf(_grades, a.Text("metal", "gold"));
        bool pin = a.Text("pin") != "";
        float y = pin
                ? grade >= 5
                    ? 6
                    : 0
                : 13,
            k = pin
                ? grade < 2
                    ? 1.12f
                    : 1
                : .86f;
        string n(float v) => v.ToString("0.##", System.Globalization.CultureInfo.InvariantCulture);
        var t = new List<string>();
        if (!pin)
            t.Add(
                "A P -17 -52 17 -52 22 -14 -22 -14 ; b! P -9 -52 -4 -52 -5 -14 -11 -14 + P 9 -52 4 -52 5 -14 11 -14 ; M B 0 -16 24 7 3".Replace(
                    "b!",
                    "b"
                )
            );
        if (grade >= 5)
            t.Add($"=capcrown 0 {n(y - 3 * k)} {n(k)}");
        if (grade is 4 or 5)
            t.Add($"=capwings 0 {n(y)} {n(k)}");
        if (grade is 2 or 3)
            t.Add($"=caplaurel 0 {n(y)} {n(k * .95f)}");
        t.Add($"={a.Text("plate", "round")}plate 0 {n(y)} {n(k)}");
        string text = a.Text("text");
        float up = text == "" ? 0 : -5;
        if (a.Text("emblem") is { Length: > 0 } e)
            t.Add($"={e} 0 {n(y + up * k)} {n(k * a.Number("size", .42f))}" + (a.Text("cast") != "" ? " m" : ""));
        if (text != "")
        {
            float h = text.Length > 2 ? 9
                : e_() ? 20
                : 36,
                ty = text.Length > 2 ? 24
                : e_() ? 18
                : 0;
            if (text.Length > 2)
                t.Add($"A B 0 {n(y + ty * k)} {n((text.Length * 8.6f + 8) * k)} {n(15 * k)} 3");
            t.Add($"{(text.Length > 2 ? "w" : "M+")} T {n(h * k)} 0 {n(y + ty * k)} {text} {(text.Length > 2 ? ".15" : ".19")}");
        }
        if (grade >= 3)
            t.Add($"C P* {n(26 * k)} {n(y + 18 * k)} {n(31 * k)} {n(y + 23 * k)} {n(26 * k)} {n(y + 28 * k)} {n(21 * k)} {n(y + 23 * k)}");
        return new Figure(string.Join(" ; ", t));
        bool e_() => a.Text("emblem") != "";
    }
}
