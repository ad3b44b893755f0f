namespace Korvanth.Vashmere.UI;

/// <summary>Keeps the cells of a grid as wide as its content allows, in their shape.</summary>
public sealed class GridItemsScaler : Component
{
    [Field]
    private CanvasRect _content = null!;

    [Field]
    private GridGroup _grid = null!;

    private float _aspect;

    /// <summary>From one line of cells to the next.</summary>
    public float RowPitch { get; private set; }

    protected override void OnFrame() => Fit();

    /// <summary>Whoever measures the cells before the first frame asks for it.</summary>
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
