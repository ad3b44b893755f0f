namespace Korvanth.Workshop.Items.Figures;

/// <summary>The colours of figures, in sRGB from 0 to 1.</summary>
public static class Inks
{
    /// <summary>The colour of outlines, which is nearly black.</summary>
    public static readonly Vector3 Ink = Rgb("#18212B");

    /// <summary>Each metal in four tones: dark, middle, light and highlight.</summary>
    private static readonly IReadOnlyDictionary<string, Vector3[]> _metals = new Dictionary<string, Vector3[]>
    {
        ["bronze"] = [Rgb("#5A2C14"), Rgb("#B8703A"), Rgb("#F2B27A"), Rgb("#FFE9CF")],
        ["silver"] = [Rgb("#48545F"), Rgb("#9EADB8"), Rgb("#DCE6EC"), Rgb("#FFFFFF")],
        ["gold"] = [Rgb("#7A4208"), Rgb("#E0A02A"), Rgb("#FFDC6E"), Rgb("#FFFBE0")],
        ["elite"] = [Rgb("#8A0E24"), Rgb("#F07A1E"), Rgb("#FFD04A"), Rgb("#FFF8DC")],
        ["platinum"] = [Rgb("#1E5560"), Rgb("#6FB9BE"), Rgb("#CFF3EE"), Rgb("#FFFFFF")],
        ["diamond"] = [Rgb("#31359A"), Rgb("#6F9BFF"), Rgb("#C9F0FF"), Rgb("#FFFFFF")],
        ["steel"] = [Rgb("#23292F"), Rgb("#5D6871"), Rgb("#A9B6BF"), Rgb("#F2F7FA")],
    };

    public static Vector3 Rgb(string hex)
    {
        var v = Convert.ToInt32(hex.TrimStart('#')[..6], 16);
        return new Vector3((v >> 16) & 255, (v >> 8) & 255, v & 255) / 255;
    }

    public static bool IsMetal(string name) => _metals.ContainsKey(name);

    /// <param name="light">From 0 in the shadow to 1 in the highlight.</param>
    public static Vector3 Metal(string name, float light)
    {
        var ramp = _metals[name];
        light = Math.Clamp(light, 0, 1) * 3;
        var i = Math.Min(2, (int)light);
        return Vector3.Lerp(ramp[i], ramp[i + 1], light - i);
    }

    /// <param name="turn">From 0 to 1 through all colours.</param>
    public static Vector3 Rainbow(float turn)
    {
        turn = (turn - MathF.Floor(turn)) * 6;
        var hue = new Vector3(MathF.Abs(turn - 3) - 1, 2 - MathF.Abs(turn - 2), 2 - MathF.Abs(turn - 4));
        return Vector3.Clamp(hue, Vector3.Zero, Vector3.One);
    }
}
