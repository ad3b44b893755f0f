namespace Korvanth.Workshop.Buildings;

/// <summary>The colours of the towns by name.</summary>
public static class TownPaint
{
    public const string White = "#F1E4CC";
    public const string Sand = "#E3B67C";
    public const string Ochre = "#D89A5C";
    public const string Rose = "#DE9F83";
    public const string Trim = "#E9DCC3";
    public const string Teal = "#2E8C8A";
    public const string Blue = "#3F7FA6";
    public const string Coral = "#D8643F";
    public const string Wood = "#A9774A";

    /// <summary>Returns the colour with this name, or the text itself if it is not a name.</summary>
    public static string Hex(string name) =>
        name switch
        {
            "White" => White,
            "Sand" => Sand,
            "Ochre" => Ochre,
            "Rose" => Rose,
            "Teal" => Teal,
            "Blue" => Blue,
            "Coral" => Coral,
            "Wood" => Wood,
            "Cream" => "#EFE0C4",
            "Yellow" => "#EDB548",
            "Brown" => "#8A5A38",
            ['#', ..] => name,
            _ => throw new Exception($"no colour \"{name}\""),
        };
}
