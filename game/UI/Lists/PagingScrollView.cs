namespace Korvanth.Vashmere.UI;

/// <summary>A list that loads more items when the player scrolls to its end.</summary>
public abstract class PagingScrollView<TView, TItem> : ScrollView<TView, TItem>
    where TView : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(PagingScrollView<,>));

    [Field]
    private SceneObject _progressIndicator = null!;

    [Field]
    private SceneObject _errorView = null!;

    [Field]
    private Button _retryButton = null!;

    private bool _pageNumberSource,
        _loading,
        _loadFailed,
        _isRetryBound;
    private Paging _paging;

    /// <summary>Items that were inserted while a page was being loaded. The page can contain them too.</summary>
    private readonly List<TItem> _insertedMeanwhile = [];

    /// <summary>Increased by every reload. Answers to requests from before the last reload are ignored.</summary>
    private int _round;

    public IPagedDataSource<TItem>? Source { get; private set; }
    public ICountedDataSource<TItem>? CountedSource { get; private set; }
    public bool CanLoad { get; set; } = true;
    public bool IsFullyLoaded { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        HideProgress();
        if (_isRetryBound)
            return;
        _isRetryBound = true;
        _retryButton.Clicked += LoadNextPage;
    }

    public virtual void SetSource(IPageNumberDataSource<TItem> source, int limit)
    {
        _pageNumberSource = true;
        SetSource(new PageNumberDataSourceAdapter<TItem>(source), limit);
    }

    public virtual void SetSource(IPagedDataSource<TItem> source, int limit)
    {
        Source = source;
        CountedSource = source as ICountedDataSource<TItem>;
        _paging = new(0, limit);
        Initialize();
    }

    /// <summary>Sets the source. A page has as many items as the list has rows.</summary>
    public virtual void SetSource(IPageNumberDataSource<TItem> source)
    {
        Initialize();
        SetSource(source, PoolSize);
    }

    public virtual void SetSource(IPagedDataSource<TItem> source)
    {
        Initialize();
        SetSource(source, PoolSize);
    }

    /// <summary>Clears the list and loads its first page.</summary>
    public virtual void Reload()
    {
        _round++;
        _paging.Offset = 0;
        IsFullyLoaded = false;
        ResetState();
        SetItems([]);
        LoadNextPage();
        if (CounterText != null)
            CounterText.Text = "";
    }

    public virtual void ResetState()
    {
        HideError();
        HideProgress();
    }

    public void LoadNextPage()
    {
        if (!CanLoad || IsFullyLoaded)
            return;
        HideError();
        ShowProgress();
        (_loading, _loadFailed) = (true, false);
        _insertedMeanwhile.Clear();
        int round = _round;
        try
        {
            if (_paging.Offset == 0 && CounterText != null && CountedSource != null)
                CountedSource.LoadCount(count => OnCountLoaded(count, round), failure => OnLoadFailed(failure, round));
            else
                LoadPage(round);
        }
        catch (Exception failure)
        {
            OnLoadFailed(failure, round);
        }
    }

    private void LoadPage(int round) => Source!.Load(_paging, items => OnPageLoaded(items, round), failure => OnLoadFailed(failure, round));

    private void OnCountLoaded(int count, int round)
    {
        if (round != _round || this == null)
            return;
        SetCounter(count);
        LoadPage(round);
    }

    private void OnPageLoaded(TItem[] items, int round)
    {
        if (round != _round || this == null)
            return;
        try
        {
            _loading = false;
            HideProgress();
            IsFullyLoaded = items.Length != _paging.Limit;
            items = Array.FindAll(items, item => !_insertedMeanwhile.Exists(other => IsSame(item, other)));
            ReplaceRange(items, _paging.Offset, _paging.Limit);
            if (!IsFullyLoaded)
                _paging.Offset += _pageNumberSource ? _paging.Limit : items.Length;
            // If all items fit into the view, the player can't scroll to load more.
            if (items.Length > 0)
                LoadIfEndIsSeen();
        }
        catch (Exception failure)
        {
            _log.Error(failure, this);
        }
    }

    private void OnLoadFailed(Exception failure, int round)
    {
        if (round != _round || this == null)
            return;
        (_loading, _loadFailed) = (false, true);
        HideProgress();
        if (failure is not OperationCanceledException)
            ShowError();
    }

    protected override void ShiftRows(int delta)
    {
        base.ShiftRows(delta);
        LoadIfEndIsSeen();
    }

    private void LoadIfEndIsSeen()
    {
        if (!_loading && !_loadFailed && Maths.Approximately(FarSpringHeight, 0))
            LoadNextPage();
    }

    /// <summary>Does nothing: the counter shows the total number from the source, not the number of loaded items.</summary>
    protected override void UpdateCounter() { }

    public override void InsertItem(TItem item, int index)
    {
        base.InsertItem(item, index);
        if (_pageNumberSource)
            return;
        _paging.Offset++;
        if (_loading)
            _insertedMeanwhile.Add(item);
    }

    private void ShowProgress()
    {
        if (EmptyView != null)
            EmptyView.SceneObject.SetActive(false);
        Place(_progressIndicator, true);
    }

    private void HideProgress() => Place(_progressIndicator, false);

    private void ShowError() => Place(_errorView, true);

    private void HideError() => Place(_errorView, false);

    /// <summary>Places an indicator behind the last row while it is visible, and before the first row while it is hidden.</summary>
    private void Place(SceneObject indicator, bool shown)
    {
        if (shown != Inverse)
            indicator.Transform.SetLast();
        else
            indicator.Transform.SetFirst();
        indicator.SetActive(shown);
    }
}
