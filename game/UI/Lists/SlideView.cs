/*
 * Draws one page of a list at a time into a fixed pool of cells, whose number follows from the
 * height of the view. Initialize has to run before SetItems or a page change, because ShowPage
 * needs the pool. SetItems, SetPage, NextPage and PreviousPage set Page and leave the drawing to
 * ShowPage, which also updates the pagination, the buttons and the empty text. AddItems changes
 * only the list, so its effect appears with the next ShowPage. A click travels from the
 * SlideCellView, with the item stored there, to OnCellClicked and then to CellClicked.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>A grid that shows its items in pages. It does not scroll; all pages use the same cells.</summary>
public abstract class SlideView<TView, TItem> : View
    where TView : View
{
    [Field]
    private GridGroup _layoutGroup = null!;

    [Field]
    private TView _cellTemplate = null!;

    [Field]
    private Label _itemsCounter = null!;

    [Field]
    private Button _nextButton = null!;

    [Field]
    private Button _previousButton = null!;

    [Field]
    private PaginationLayout _paginationLayout = null!;

    [Field]
    private TextView? _emptyView;

    private readonly Dictionary<TView, SlideCellView> _cells = [];
    private ViewPool<TView>? _pool;
    private List<TItem> _items = [];

    public Action<TView, TItem, PointerEvent>? CellClicked { get; set; }
    public string EmptyText { get; set; } = "";
    public int PageSize { get; private set; }
    public TextView? EmptyView => _emptyView;
    public GridGroup LayoutGroup => _layoutGroup;
    public int ItemsCount => _items.Count;

    /// <summary>The current page. The first one is 0.</summary>
    protected int Page { get; set; }

    public virtual void Initialize()
    {
        // The pool doubles as the mark that setup is done, so a second call can't add the button
        // handlers twice.
        if (_pool != null)
            return;
        PageSize = GetVisibleRowCount() * _layoutGroup.Columns;
        _pool = new(_cellTemplate, PageSize);
        BindCells(_pool);
        _nextButton.Clicked += NextPage;
        _previousButton.Clicked += PreviousPage;
        _paginationLayout.PageSelected = SetPage;
        // Replaces a text that was set before this call, so a custom one has to be set afterwards.
        EmptyText = Texts.Get("Common/ListIsEmpty");
        UpdateEmptyView();
    }

    /// <summary>Returns how many rows fit into the view, and centres them.</summary>
    protected virtual int GetVisibleRowCount()
    {
        float height = this.CanvasRect.Rect.Height,
            spacing = _layoutGroup.Spacing.Y,
            pitch = _layoutGroup.CellSize.Y + spacing;
        // The rows have one gap fewer than there are rows, so the free height is the remainder
        // plus one spacing. With height 530, cells of 90 and spacing 10, five rows take 490, and
        // half of the remaining 40 gives a padding of 20.
        _layoutGroup.Padding = _layoutGroup.Padding with { W = (int)((spacing + height % pitch) / 2) };
        return (int)(height / pitch);
    }

    protected virtual void BindCells(ViewPool<TView> pool)
    {
        foreach (var view in pool.GetMany(pool.Size))
        {
            var cell = view.AddComponent<SlideCellView>();
            _cells[view] = cell;
            // Bound once per cell. The item comes from the cell at the time of the click, so a
            // reused cell reports what it shows now.
            cell.Clicked = (e, item) =>
            {
                OnCellClicked(view, (TItem)item!, e);
                CellClicked?.Invoke(view, (TItem)item!, e);
            };
        }
        pool.HideAll();
    }

    protected abstract void OnCellClicked(TView view, TItem item, PointerEvent e);

    protected abstract void UpdateCell(TView view, TItem item);

    protected virtual void RefreshCell(TView view, TItem item) => UpdateCell(view, item);

    public virtual void SetItems(IEnumerable<TItem> items)
    {
        // A new list, so AddItems and ReplaceItem leave the caller's collection unchanged.
        _items = [.. items];
        Page = 0;
        ShowPage();
    }

    /// <summary>Adds items without updating the current page.</summary>
    public void AddItems(IEnumerable<TItem> items) => _items.AddRange(items);

    public void Clear() => SetItems([]);

    public void ReplaceItem(TItem item, Predicate<TItem> predicate)
    {
        int index = _items.FindIndex(predicate);
        if (index < 0)
            return;
        _items[index] = item;
        // Cells still hold the old item here, so the predicate has to match that one. An item on
        // another page is drawn from the list when its page opens.
        foreach (var (view, cell) in _cells)
            if (cell.Item is TItem shown && predicate(shown))
            {
                cell.Item = item;
                RefreshCell(view, item);
                return;
            }
    }

    public virtual void SetPage(int page)
    {
        Page = page;
        ShowPage();
    }

    protected virtual void ShowPage()
    {
        // Steps back from a page beyond the end: with 10 items and 4 cells, page 5 becomes 2. This
        // comes before UpdatePagination, which displays Page.
        var pool = _pool!;
        while (Page > 0 && Page * pool.Size >= _items.Count)
            Page--;
        UpdatePagination();
        // HideUnused hides the cells from the counter on, so the count must restart for each page.
        // Page 2 of 10 items takes two of 4 cells, and the other two are hidden.
        pool.ResetCounter();
        for (int i = Page * pool.Size; i < Math.Min((Page + 1) * pool.Size, _items.Count); i++)
        {
            var view = pool.Get();
            _cells[view].Item = _items[i];
            UpdateCell(view, _items[i]);
        }
        pool.HideUnused();
        UpdateButtons();
        UpdateEmptyView();
    }

    protected void UpdateButtons()
    {
        _nextButton.Interactable = HasNextPage;
        _previousButton.Interactable = HasPreviousPage;
    }

    private void UpdateEmptyView()
    {
        if (_emptyView == null)
            return;
        if (_items.Count == 0)
            _emptyView.SetText(EmptyText);
        _emptyView.SetVisible(_items.Count == 0);
    }

    protected virtual void UpdatePagination() => UpdatePagination(ItemsCount);

    protected void UpdatePagination(int total)
    {
        // Rounds up, so 10 items at 4 per page make 3 pages, and none make 0. The lower limit of 1
        // prevents a division by zero when no row fits.
        _paginationLayout.Refresh((total + PageSize - 1) / Math.Max(1, PageSize), Page);
        _itemsCounter.Text = TextUtils.Format(Texts.Get("Inventory/ItemsCount"), total);
    }

    public virtual void NextPage()
    {
        if (!HasNextPage)
            throw new InvalidOperationException("Next page not found");
        Page++;
        ShowPage();
    }

    public virtual void PreviousPage()
    {
        if (!HasPreviousPage)
            throw new InvalidOperationException("Previous page not found");
        Page--;
        ShowPage();
    }

    /// <summary>
    /// The product is the index of the next page's first item: with 8 items at 4 per page, page 1
    /// is the last, as 8 is not below 8.
    /// </summary>
    public virtual bool HasNextPage => PageSize * (Page + 1) < _items.Count;
    public virtual bool HasPreviousPage => Page > 0;
}
