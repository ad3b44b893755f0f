/*
 * Creates _maxPageCount dots once and reuses them in each Refresh; pages beyond that number get no
 * dot. Clicks only report the page through PageSelected, and the mark moves at the next Refresh.
 */
namespace Korvanth.Vashmere.UI;

/// <summary>Shows a dot for each page and marks the current one.</summary>
public sealed class PaginationLayout : View
{
    [Field]
    private PaginationElement _template = null!;

    [Field]
    private int _maxPageCount = 30;

    private ViewPool<PaginationElement> _pool = null!;

    public Action<int>? PageSelected { get; set; }

    protected override void OnCreated()
    {
        _pool = new(_template, _maxPageCount);
        for (int i = 0; i < _maxPageCount; i++)
        {
            // Each handler needs its own copy: a captured i would equal _maxPageCount in all of
            // them after the loop.
            int page = i;
            _pool.Views[i].Clicked = () => PageSelected?.Invoke(page);
        }
        _pool.HideAll();
    }

    public void Refresh(int pageCount, int currentPage)
    {
        _pool.ResetCounter();
        for (int i = 0; i < Math.Min(pageCount, _maxPageCount); i++)
            _pool.Get().SetSelected(i == currentPage);
        _pool.HideUnused();
    }
}
