/*
 * Fills a slide view from one of two kinds of source. SetSource only stores the source; Reload
 * starts the loading. An IAsyncDataSource delivers the whole list at once, while an
 * IAsyncPagedDataSource gives the total first and then one page at a time, as NextPage moves past
 * the loaded items. LoadNextPage shows the spinner, awaits the source and then shows the grid or
 * reports the failure, and _loading blocks paging meanwhile.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>A grid with pages that are loaded from a data source, either all at once or one after the other.</summary>
public abstract class PagingSlideView<TView, TItem> : SlideView<TView, TItem>
    where TView : View
{
    private static readonly Log _log = Log.GetLogger(nameof(PagingSlideView<,>));

    [Field]
    private SceneObject _progressIndicator = null!;

    [Field]
    private SceneObject _errorView = null!;

    [Field]
    private Button _retryButton = null!;

    private IAsyncPagedDataSource<TItem>? _pageSource;
    private IAsyncDataSource<TItem>? _itemSource;
    /// <summary>
    /// 0 means not known yet; LoadNextPage then asks the paged source for the count.
    /// </summary>
    private int _totalCount;

    /// <summary>Increased by every reload. Answers to requests from before the last reload are ignored.</summary>
    private int _round;
    private bool _loading,
        _isRetryBound;

    public override void Initialize()
    {
        base.Initialize();
        if (_isRetryBound)
            return;
        _isRetryBound = true;
        // Retry starts again at the first page, because Reload drops the loaded items.
        _retryButton.Clicked += Reload;
    }

    public void SetSource(IAsyncPagedDataSource<TItem> source)
    {
        _pageSource = source;
        Initialize();
    }

    public void SetSource(IAsyncDataSource<TItem> source)
    {
        _itemSource = source;
        Initialize();
    }

    public void Reload()
    {
        _round++;
        (Page, _totalCount, _loading) = (0, 0, false);
        HideStates();
        SetItems([]);
        LoadNextPage();
    }

    private async void LoadNextPage()
    {
        if (_loading)
            throw new InvalidOperationException("Already loading state");
        _loading = true;
        UpdateButtons();
        ShowProgress();
        var round = _round;
        try
        {
            if (_itemSource != null)
            {
                var all = await _itemSource.Load();
                if (IsLate(round))
                    return;
                _loading = false;
                SetItems(all);
                return;
            }
            var total = _totalCount == 0 ? await _pageSource!.LoadCount() : _totalCount;
            if (IsLate(round))
                return;
            _totalCount = total;
            var page = await _pageSource!.Load(Page, PageSize);
            if (IsLate(round))
                return;
            // Cleared before the items are shown, since HasNextPage and HasPreviousPage are false
            // while it is set.
            _loading = false;
            AddItems(page);
            ShowPage();
        }
        catch (Exception failure)
        {
            // A late failure is dropped as well, so that an old request can't cover newer content
            // with an error.
            if (IsLate(round))
                return;
            _loading = false;
            _log.Error(failure, this);
            if (failure is not OperationCanceledException)
                ShowError();
        }
    }

    private bool IsLate(int round) => round != _round || this == null;

    protected override void ShowPage()
    {
        HideStates();
        LayoutGroup.SceneObject.SetActive(true);
        base.ShowPage();
    }

    /// <summary>
    /// For a paged source the total decides, not the loaded items: with 20 items and pages of 8,
    /// page 1 has a successor (16 &lt; 20), but page 2 has none (24 is not below 20).
    /// </summary>
    public override bool HasNextPage => !_loading && (_itemSource != null ? base.HasNextPage : PageSize * (Page + 1) < _totalCount);

    public override bool HasPreviousPage => !_loading && base.HasPreviousPage;

    public override void NextPage()
    {
        if (!HasNextPage)
            throw new InvalidOperationException("Next page not available");
        // A page visited before is still in the list: with pages of 8 and 16 items loaded, going
        // from page 0 to 1 needs no request.
        if (_pageSource == null || PageSize * (Page + 1) < ItemsCount)
        {
            base.NextPage();
            return;
        }
        Page++;
        LoadNextPage();
        // LoadNextPage returns at its first pending await, so the dots are updated while the page
        // is still loading.
        UpdatePagination();
    }

    protected override void UpdatePagination()
    {
        if (_itemSource != null)
            base.UpdatePagination();
        else
            UpdatePagination(_totalCount);
    }

    /// <summary>Does nothing, because pages are loaded in order and a later one may not exist yet.</summary>
    public override void SetPage(int page) { }

    private void HideStates()
    {
        if (EmptyView != null)
            EmptyView.SceneObject.SetActive(false);
        _progressIndicator.SetActive(false);
        _errorView.SetActive(false);
        LayoutGroup.SceneObject.SetActive(false);
    }

    private void ShowProgress()
    {
        HideStates();
        _progressIndicator.SetActive(true);
    }

    private void ShowError()
    {
        HideStates();
        _errorView.SetActive(true);
    }
}
