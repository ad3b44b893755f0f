/*
 * Runs a paged grid against a source of numbered names that can be told to fail. NameGrid supplies
 * the text of a cell, Names hands out one page at a time, and the markup in Screen joins them to
 * the buttons and views of the template. The test lets a load fail and retries it through the
 * error button, then pages forward to the short last page and back by one.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Tests.UI;

/// <summary>The template PagedGrid with a list that requests each page.</summary>
public class PagedGridTests
{
    private sealed class NameCell : View
    {
        public Label Label = null!;
    }

    private sealed class NameGrid : PagingSlideView<NameCell, string>
    {
        protected override void OnCellClicked(NameCell view, string item, PointerEvent e) { }

        protected override void UpdateCell(NameCell view, string item) => view.Label.Text = item;
    }

    private sealed class Names(int all) : IAsyncPagedDataSource<string>
    {
        public bool IsSilent;

        /// <summary>
        /// Throws at the call itself instead of returning a failed task, so the caller meets the
        /// exception before it has anything to await.
        /// </summary>
        public Task<int> LoadCount() => IsSilent ? throw new TimeoutException("silent") : Task.FromResult(all);

        /// <summary>
        /// Pages count from zero and the last may be short: with 25 names and a size of 10, page 2
        /// starts at 20 and takes Math.Min(10, 5), which gives 20 to 24. A page must not start
        /// beyond the end, because Enumerable.Range rejects a negative count.
        /// </summary>
        public Task<string[]> Load(int page, int size) =>
            IsSilent
                ? throw new TimeoutException("silent")
                : Task.FromResult(Enumerable.Range(page * size, Math.Min(size, all - page * size)).Select(i => $"{i}").ToArray());
    }

    private const string Screen = """
        <Object Name="Canvas">
          <Canvas/>
          <Use Template="UI/PagedGrid" Name="Grid" Anchor="0.5 0.5">
            <At Path="Page">
              <NameGrid _layoutGroup="#./Cells" _cellTemplate="#./Cells/Cell" _emptyView="#./Empty/Text" _progressIndicator="#./Progress" _errorView="#./Error" _retryButton="#./Error/Button"
                _nextButton="#Grid/Next" _previousButton="#Grid/Previous" _paginationLayout="#Grid/Dots" _itemsCounter="#Grid/Count"/>
            </At>
            <At Path="Page/Cells"><Object Name="Cell"><NameCell Label="#./Text"/><Panel TakesPointer="true"/><Object Name="Text"><Label/></Object></Object></At>
          </Use>
        </Object>
        """;

    [Fact]
    public void A_page_that_failed_to_load_can_be_requested_again()
    {
        using var client = GameContent.With(("Test/Grid", Screen));
        var canvas = EngineObject.Clone(Assets.Load<SceneObject>("Test/Grid")!);
        client.Step(2);
        var grid = canvas.GetComponentInChildren<NameGrid>()!;
        var names = new Names(25);
        grid.SetSource(names);
        Button Find(string path) => canvas.Transform.Find("Grid/" + path)!.GetComponent<Button>()!;
        string Seen() => string.Join(' ', canvas.GetComponentsInChildren<NameCell>().Select(cell => cell.Label.Text));

        names.IsSilent = true;
        client.Expect("silent");
        grid.Reload();
        client.Step(2);
        Assert.Equal("", Seen());
        names.IsSilent = false;
        client.Input.Click(Find("Page/Error/Button"));
        client.Step(2);
        Assert.Equal("0 1 2 3 4 5 6 7 8 9", Seen());
        // 25 names in pages of ten need three elements, the last for only five names.
        Assert.Equal(3, canvas.GetComponentsInChildren<PaginationElement>().Length);
        Assert.False(Find("Previous").Interactable);

        // Two clicks lead from page 0 to page 2, the last one.
        for (var page = 1; page < 3; page++)
        {
            client.Input.Click(Find("Next"));
            client.Step(2);
        }
        Assert.Equal("20 21 22 23 24", Seen());
        Assert.False(Find("Next").Interactable);
        client.Input.Click(Find("Previous"));
        client.Step(2);
        Assert.Equal("10 11 12 13 14 15 16 17 18 19", Seen());
    }
}
