namespace Korvanth.Workshop.Buildings;

/// <summary>A colour of the towns. Levels contain its name or its code, such as "Teal" or "#2E8C8A".</summary>
public readonly record struct TownPaint(string Code)
{
    public static readonly TownPaint White = new("#F1E4CC");
    public static readonly TownPaint Sand = new("#E3B67C");
    public static readonly TownPaint Ochre = new("#D89A5C");
    public static readonly TownPaint Rose = new("#DE9F83");
    public static readonly TownPaint Cream = new("#EFE0C4");
    public static readonly TownPaint Yellow = new("#EDB548");
    public static readonly TownPaint Trim = new("#E9DCC3");
    public static readonly TownPaint Teal = new("#2E8C8A");
    public static readonly TownPaint Blue = new("#3F7FA6");
    public static readonly TownPaint Coral = new("#D8643F");
    public static readonly TownPaint Wood = new("#A9774A");
    public static readonly TownPaint Brown = new("#8A5A38");

    /// <summary>Reads a code. Levels can also contain the names above: these are found before this method is called.</summary>
    public static TownPaint Parse(string code)
    {
        if (code is not ['#', ..])
            throw new FormatException("expected a colour of the towns, such as Teal, or #RRGGBB");
        _ = Color.Parse(code);
        return new(code);
    }

    public static implicit operator string(TownPaint paint) => paint.Code;
}
