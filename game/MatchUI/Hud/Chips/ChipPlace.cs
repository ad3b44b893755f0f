namespace Korvanth.Vashmere.Game.UI;

/// <summary>Places this element in a row after the previous one, even if they belong to different views.</summary>
public sealed class ChipPlace : CanvasPart
{
    private static readonly PerApp<List<ChipPlace>> _row = new(() => []);

    /// <summary>The position in the row from the left.</summary>
    [Field]
    private int _order;

    /// <summary>The start of the row. The next field is the gap between two elements.</summary>
    [Field]
    private float _start = 30;

    [Field]
    private float _space = 6;

    protected override void OnEnabled() => _row.Value.Add(this);

    protected override void OnDisabled() => _row.Value.Remove(this);

    protected override void OnLateFrame()
    {
        var left = _start;
        foreach (var chip in _row.Value)
            if (chip._order < _order)
                left += chip.CanvasRect.Rect.Width + _space;
        CanvasRect.AnchoredPosition = CanvasRect.AnchoredPosition with { X = left };
    }
}
