namespace Korvanth.Workshop.Items.Figures;

/// <summary>Shapes of one colour that melt into one.</summary>
internal sealed record FigureLayer
{
    /// <summary>a to f come from the item's colours; k is ink, w white, m metal.</summary>
    public char Color { get; init; }

    /// <summary>A colour of its own; empty if it has none.</summary>
    public string Hex { get; init; } = "";

    /// <summary>Steps lighter, below 0 darker.</summary>
    public float Shade { get; init; }

    /// <summary>Has an outline in ink.</summary>
    public bool HasInk { get; init; }
    public required IReadOnlyList<FigureShape> Shapes { get; init; }
    public required Vector2 Low { get; init; }
    public required Vector2 High { get; init; }

    public FigureLayer Moved(Vector2 by, float scale) =>
        this with
        {
            Low = Low * scale + by,
            High = High * scale + by,
            Shapes = [.. Shapes.Select(s => s.Moved(by, scale))],
        };
}
