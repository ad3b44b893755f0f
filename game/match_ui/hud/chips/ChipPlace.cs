namespace Korvanth.Vashmere.Game.UI;

/// <summary>Places this element after the previous one in the row, whichever view owns it.</summary>
public sealed class ChipPlace : CanvasPart
{
    private static readonly PerApp<List<ChipPlace>> _row = new(() => []);

    /// <summary>From the left.</summary>
    [Field]
    private int _order;

    /// <summary>The start of the row, and the gap between two elements.</summary>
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
