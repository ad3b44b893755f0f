namespace Korvanth.Vashmere.UI;

/// <summary>
/// A scrolling list or grid of any length. It has only as many rows as fit on the screen, and reuses them while the player scrolls. Two
/// empty objects, the springs, take the space of all rows above and below.
/// </summary>
/// <typeparam name="TView">The view that shows one item.</typeparam>
public abstract class ScrollView<TView, TItem> : View
    where TView : Component
{
    /// <summary>A reused row and the item that it currently shows.</summary>
    public sealed class RowData(TView view)
    {
        /// <summary>The index of the item. Negative if the row is empty.</summary>
        public int Index { get; internal set; } = -1;
        public TView View { get; } = view;
        public TItem Item { get; internal set; } = default!;
        public bool Selected { get; internal set; }
    }

    /// <summary>The number of rows, which grows if the list becomes higher than they are. 0 for as many as fit on the screen.</summary>
    [Field]
    private int _poolSize;

    /// <summary>1 for a list, more for a grid.</summary>
    [Field]
    private int _columns = 1;

    [Field]
    private TView _rowTemplate = null!;

    [Field]
    private TextView? _emptyView;

    [Field]
    private bool _inverse;

    [Field]
    private Label? _counterText;

    private readonly List<RowData> _rows = [];
    private readonly List<TItem> _items = [];
    private ScrollArea _scrollRect = null!;
    private GridGroup? _grid;
    private GridItemsScaler? _gridScaler;
    private CanvasRect _layoutRect = null!,
        _springParent = null!;
    private CanvasRect? _topSpring,
        _bottomSpring;
    private float _rowHeight,
        _spacing,
        _contentHeight;
    private int _leadingChildCount,
        _firstIndex,
        _firstLine,
        _activeRowCount;
    private bool _isInitialized;

    public Action<TView, TItem, PointerEvent>? RowClicked { get; set; }
    public Action<TItem>? ItemSelected { get; set; }
    public Action<TItem>? ItemDeselected { get; set; }
    public string EmptyText { get; set; } = "";
    public int SelectedIndex { get; set; } = -1;

    public int PoolSize => _poolSize;
    public List<TItem> Items => _items;
    public bool Inverse => _inverse;
    public Label? CounterText => _counterText;
    public TextView? EmptyView => _emptyView;

    /// <summary>The height of the spring behind the last row. It is 0 when the end of the list is visible.</summary>
    public float FarSpringHeight { get; private set; }
    public RowData? SelectedRow => SelectedIndex < 0 ? null : _rows.Find(r => r.Index == SelectedIndex);

    private CanvasRect NearSpring => (_inverse ? _bottomSpring : _topSpring)!;
    private CanvasRect FarSpring => (_inverse ? _topSpring : _bottomSpring)!;

    protected override void OnCreated() => Initialize();

    public virtual void Initialize()
    {
        if (_isInitialized)
            return;
        _scrollRect = this.GetRequireComponent<ScrollArea>();
        FindLayout();
        for (int i = 0; i < _layoutRect.ChildCount; i++)
            _layoutRect.GetChild(i).SceneObject.SetActive(false);
        _rowTemplate.SceneObject.SetActive(false);
        if (_gridScaler != null)
            _gridScaler.Fit();
        _rowHeight = _spacing + (_grid == null ? _rowTemplate.CanvasRect.Rect.Height : _grid.CellSize.Y);
        if (_poolSize == 0)
            _poolSize = GetVisibleRowCount() * _columns;
        for (int i = 0; i < _poolSize; i++)
            _rows.Add(MakeRow(i));
        EmptyText = Texts.Get("Common/ListIsEmpty");
        UpdateEmptyView();
        _scrollRect.Scrolled += OnScroll;
        _isInitialized = true;
    }

    private void FindLayout()
    {
        if (_columns == 1)
        {
            var column = _scrollRect.Content.GetRequireComponent<VerticalGroup>();
            column.Padding = column.Padding with { Y = 0, W = 0 };
            _spacing = column.Spacing.Y;
            _layoutRect = _springParent = _scrollRect.Content;
            _leadingChildCount = _layoutRect.ChildCount;
            return;
        }
        _grid = _columns > 1 ? _scrollRect.Content.GetComponentInChildren<GridGroup>(inactive: true) : null;
        if (_grid == null)
            throw new InvalidOperationException($"Invalid column count value {_columns}");
        _gridScaler = _scrollRect.Content.GetComponentInChildren<GridItemsScaler>(inactive: true);
        _grid.Padding = _grid.Padding with { Y = 0, W = 0 };
        _spacing = _grid.Spacing.Y;
        _layoutRect = _grid.CanvasRect;
        _springParent = (CanvasRect)_layoutRect.Parent!;
    }

    private RowData MakeRow(int number)
    {
        var view = Clone(_rowTemplate, _rowTemplate.Transform.Parent);
        view.Name += number;
        var row = new RowData(view);
        view.AddComponent<ScrollViewRow>().Clicked = e => SelectRow(row, e);
        return row;
    }

    protected virtual int GetVisibleRowCount()
    {
        var canvas = CanvasLookup.FindParentCanvas(Transform)!;
        return (int)MathF.Ceiling(Screen.Height / canvas.Scale / _rowHeight) + 2;
    }

    /// <summary>Displays the row's item and whether it is selected.</summary>
    protected abstract void UpdateView(RowData row);

    protected virtual void OnRowCleared(RowData row) { }

    protected virtual void RefreshRow(RowData row) => UpdateView(row);

    protected abstract void OnRowSelected(RowData row, PointerEvent e);

    protected abstract void OnRowDeselected(RowData row);

    public virtual void SetItems(TItem[] items)
    {
        Replace(items);
        ScrollToTop();
        Refresh(true);
    }

    /// <summary>
    /// Replaces the items but keeps the scroll position, unless the list has become too short. The selected item stays selected if it is
    /// still there.
    /// </summary>
    public void UpdateItems(TItem[] items)
    {
        var selected = SelectedRow is { } row ? Array.FindIndex(items, item => IsSame(item, row.Item)) : -1;
        Replace(items);
        if (_firstIndex >= items.Length)
            ScrollToTop();
        Refresh(true, selected);
    }

    /// <summary>Both stand for the same thing, at different times.</summary>
    protected virtual bool IsSame(TItem a, TItem b) => Equals(a, b);

    public void Clear() => SetItems([]);

    public void AddItems(TItem[] items)
    {
        _items.AddRange(items);
        MeasureContent();
        Refresh(false);
    }

    /// <summary>Removes a range of items and adds the new ones at the end.</summary>
    public void ReplaceRange(TItem[] items, int index, int count)
    {
        _items.RemoveRange(index, Math.Min(count, _items.Count - index));
        _items.AddRange(items);
        MeasureContent();
        Refresh(true);
    }

    public virtual void InsertItem(TItem item, int index)
    {
        _items.Insert(index, item);
        MeasureContent();
        Refresh(true);
    }

    public virtual void RemoveItem(TItem item)
    {
        _items.Remove(item);
        MeasureContent();
        Refresh(true);
    }

    private void Replace(TItem[] items)
    {
        _items.Clear();
        _items.AddRange(items);
        MeasureContent();
    }

    private void MeasureContent()
    {
        if (_gridScaler != null)
        {
            _gridScaler.Fit();
            _rowHeight = _grid!.CellSize.Y + _spacing;
        }
        _contentHeight = _rowHeight * Lines(_items.Count);
    }

    private int Lines(int items) => (items + _columns - 1) / _columns;

    /// <summary>The distance scrolled from the first item. In an inverse list the first item is at the bottom.</summary>
    private float FromStart => _inverse ? Math.Max(0, Room - _scrollRect.Offset) : _scrollRect.Offset;

    private float Room => Math.Max(0, _scrollRect.Content.Rect.Height - _scrollRect.CanvasRect.Rect.Height);

    private void ScrollToTop()
    {
        _scrollRect.Position = _inverse ? 0 : 1;
        (_firstIndex, _firstLine) = (0, 0);
    }

    public void UpdateView(TItem item) => UpdateView(other => Equals(other, item));

    public void UpdateView(Predicate<TItem> predicate)
    {
        foreach (var row in _rows)
            if (row.Index >= 0 && predicate(row.Item))
                RefreshRow(row);
    }

    /// <summary>Replaces the first item that fits the predicate.</summary>
    public void UpdateView(TItem item, Predicate<TItem> predicate)
    {
        int index = _items.FindIndex(predicate);
        if (index < 0)
            return;
        _items[index] = item;
        if (_rows.Find(r => r.Index >= 0 && predicate(r.Item)) is not { } row)
            return;
        row.Item = item;
        RefreshRow(row);
    }

    public RowData[] GetRows() => [.. _rows];

    /// <summary>Selects an item. Does nothing if the item has no row at the moment.</summary>
    public void SetSelectedRowIndex(int index)
    {
        if (_rows.Find(r => r.Index == index) is { } row)
            SelectRow(row, default);
    }

    private void SelectRow(RowData row, PointerEvent e)
    {
        if (SelectedRow is { } before)
        {
            before.Selected = false;
            OnRowDeselected(before);
            ItemDeselected?.Invoke(before.Item);
        }
        row.Selected = true;
        SelectedIndex = row.Index;
        OnRowSelected(row, e);
        ItemSelected?.Invoke(row.Item);
        RowClicked?.Invoke(row.View, row.Item, e);
    }

    public void ClearSelection()
    {
        if (SelectedRow is not { } row)
            return;
        OnRowDeselected(row);
        ItemDeselected?.Invoke(row.Item);
        SelectedIndex = -1;
    }

    /// <summary>The rows that a filled area needs: one line above it, and one that is only partly inside.</summary>
    private int MissingRows =>
        _rowHeight <= 0
            ? 0
            : Math.Min(Lines(_items.Count), (int)MathF.Ceiling(_scrollRect.CanvasRect.Rect.Height / _rowHeight) + 2) * _columns - _poolSize;

    private void AddMissingRows()
    {
        for (int missing = MissingRows; missing > 0; missing--)
        {
            var row = MakeRow(_poolSize++);
            _rows.Insert(_inverse ? 0 : _rows.Count, row);
            if (_inverse)
                MoveToBegin(row.View.Transform);
            else
                MoveToEnd(row.View.Transform);
        }
    }

    private void OnScroll(float position)
    {
        // The window has another width, so the cells have another size.
        if (_gridScaler != null && MathF.Abs(_gridScaler.RowPitch - _rowHeight) > 0.01f)
        {
            MeasureContent();
            ScrollToTop();
            Refresh(true, SelectedIndex);
            return;
        }
        int line = Math.Max(0, (int)((FromStart - _rowHeight) / _rowHeight)),
            first = _columns * line,
            delta = first - _firstIndex;
        (_firstIndex, _firstLine) = (first, line);
        if (delta != 0 || MissingRows > 0)
            ShiftRows(delta);
    }

    protected virtual void ShiftRows(int delta)
    {
        if (delta > 0 && delta < _poolSize)
        {
            var moved = _rows[..delta];
            _rows.RemoveRange(0, delta);
            _rows.AddRange(moved);
            foreach (var row in moved)
                MoveToEnd(row.View.Transform);
        }
        else if (delta < 0 && delta > -_poolSize)
        {
            var moved = _rows[^-delta..];
            _rows.RemoveRange(_rows.Count + delta, -delta);
            _rows.InsertRange(0, moved);
            for (int i = moved.Count - 1; i >= 0; i--)
                MoveToBegin(moved[i].View.Transform);
        }
        Refresh(false);
    }

    private void MoveToEnd(Transform view)
    {
        view.SetLast();
        if (_grid == null && _bottomSpring != null)
            _bottomSpring.SetLast();
    }

    private void MoveToBegin(Transform view) => view.SiblingIndex = _grid != null || _topSpring == null ? 0 : _topSpring.SiblingIndex + 1;

    public void Refresh() => Refresh(false);

    /// <summary>Updates all rows, even those whose item has not changed.</summary>
    public void RebindAll() => BindRows(false);

    private void Refresh(bool reset, int selected = -1)
    {
        var fromStart = FromStart;
        if (reset)
            ResetRows(selected);
        MakeSprings();
        AddMissingRows();
        BindRows(true);
        UpdateSprings();
        // The scroll area keeps its distance from the top, but an inverse list has to keep it from the bottom.
        if (_inverse)
            _scrollRect.Offset = Room - fromStart;
        UpdateEmptyView();
        UpdateCounter();
    }

    /// <param name="selected">The new place of the selected item; below 0 when it has left the list.</param>
    private void ResetRows(int selected)
    {
        if (selected < 0 && SelectedRow is { } gone)
            OnRowDeselected(gone);
        SelectedIndex = selected;
        foreach (var row in _rows)
        {
            (row.Index, row.Item, row.Selected) = (-1, default!, false);
            OnRowCleared(row);
        }
    }

    private void MakeSprings()
    {
        if (_topSpring != null)
            return;
        _topSpring = MakeSpring("TopSpring");
        _topSpring.SiblingIndex = _leadingChildCount;
        _bottomSpring = MakeSpring("BottomSpring");
    }

    private CanvasRect MakeSpring(string name)
    {
        var spring = new SceneObject(name, typeof(CanvasRect)).CanvasRect;
        spring.SetParent(_springParent, false);
        (spring.AnchorMin, spring.AnchorMax) = (new(0.5f), new(0.5f));
        return spring;
    }

    private void BindRows(bool skipUnchanged)
    {
        _activeRowCount = 0;
        for (int i = 0; i < _rows.Count; i++)
        {
            var row = _rows[_inverse ? _rows.Count - 1 - i : i];
            int index = _firstIndex + i;
            row.View.SceneObject.SetActive(index < _items.Count);
            if (index >= _items.Count)
                continue;
            _activeRowCount++;
            if (skipUnchanged && row.Index == index)
                continue;
            (row.Index, row.Item, row.Selected) = (index, _items[index], index == SelectedIndex);
            UpdateView(row);
        }
    }

    private void UpdateSprings()
    {
        float lead = _rowHeight * _firstLine,
            rest = _contentHeight - lead - _rowHeight * Lines(_activeRowCount);
        FarSpringHeight = _activeRowCount >= _poolSize ? rest : 0;
        Stretch(NearSpring, lead);
        Stretch(FarSpring, FarSpringHeight);
    }

    // The layout adds its spacing to each spring too. A spring without height is deactivated, so that there is no gap.
    private void Stretch(CanvasRect spring, float height)
    {
        spring.SceneObject.SetActive(height > 0);
        spring.SizeDelta = new(1, Math.Max(0, height - _spacing));
    }

    protected virtual void UpdateEmptyView()
    {
        if (_emptyView == null)
            return;
        if (_items.Count == 0)
            _emptyView.SetText(EmptyText);
        _emptyView.SetVisible(_items.Count == 0);
    }

    protected virtual void UpdateCounter() => SetCounter(_items.Count);

    protected void SetCounter(int count)
    {
        if (_counterText != null)
            _counterText.Text = TextUtils.Format(Texts.Get("Inventory/ItemsCount"), count);
    }
}
