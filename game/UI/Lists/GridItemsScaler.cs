namespace Korvanth.Vashmere.UI;

/// <summary>Scales the cells of a grid to its width and keeps their aspect ratio.</summary>
public sealed class GridItemsScaler : Component
{
    [Field]
    private CanvasRect _content = null!;

    [Field]
    private GridGroup _grid = null!;

    private float _aspect;

    /// <summary>The distance from one row of cells to the next.</summary>
    public float RowPitch { get; private set; }

    protected override void OnFrame() => Fit();

    /// <summary>Updates the cells now. Call it to get their size before the first frame.</summary>
    public void Fit()
    {
        if (_content.Rect.Width <= 0)
            return;
        if (_aspect == 0)
            _aspect = _grid.CellSize.X / _grid.CellSize.Y;
        float room = _content.Rect.Width - _grid.Padding.X - _grid.Padding.Z,
            width = (room - (_grid.Spacing.X * _grid.Columns - 1)) / _grid.Columns;
        _grid.CellSize = new(width, width / _aspect);
        RowPitch = _grid.CellSize.Y + _grid.Spacing.Y;
    }
}
