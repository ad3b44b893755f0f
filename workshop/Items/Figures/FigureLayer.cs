namespace Korvanth.Workshop.Items.Figures;

/// <summary>Shapes of one colour that are joined into one.</summary>
internal sealed record FigureLayer
{
    /// <summary>A letter: a to f are the item's own colours, k is ink, w white, m metal.</summary>
    public char Color { get; init; }

    /// <summary>A fixed colour instead of the letter. Empty if there is none.</summary>
    public string Hex { get; init; } = "";

    /// <summary>How many steps lighter the colour is. Below 0, it is darker.</summary>
    public float Shade { get; init; }

    /// <summary>Whether the layer has an outline in ink.</summary>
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
