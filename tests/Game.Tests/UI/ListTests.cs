/*
 * Tests a scrolling list that shows many items with few row objects and loads further pages on
 * demand. Names is the list under test and counts how often a row is filled, while Seen works out
 * from positions which items a user can see. Source holds its answers back until the test calls
 * Answer or Fail, so the moments between request and answer can be checked. The adapter from
 * offsets to page numbers is tested without a client.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Tests.UI;

public class ListTests
{
    private sealed class Line : Component
    {
        public Label Label = null!;
    }

    private sealed class Names : PagingScrollView<Line, string>
    {
        /// <summary>
        /// Compared before and after scrolling, to show how many rows were filled again.
        /// </summary>
        public int Updates;

        protected override void UpdateView(RowData row)
        {
            Updates++;
            row.View.Label.Text = row.Item;
        }

        protected override void OnRowSelected(RowData row, PointerEvent e) { }

        protected override void OnRowDeselected(RowData row) { }
    }

    /// <summary>A data source whose answers arrive when the test wants it.</summary>
    private sealed class Source(int all) : IPagedDataSource<string>
    {
        /// <summary>
        /// Only the latest request is kept; another Load replaces its callbacks. Answer and Fail
        /// need a Load before them.
        /// </summary>
        private Action<string[]>? _success;
        private Action<Exception>? _failed;
        private Paging _asked;

        public int Requests { get; private set; }

        public void Load(Paging paging, Action<string[]> success, Action<Exception> failed) =>
            (_asked, _success, _failed, Requests) = (paging, success, failed, Requests + 1);

        /// <summary>
        /// With 33 items, offset 20 and limit 20, the clamp gives 13, so the items 20 to 32 are
        /// sent. An offset past the end gives an empty page.
        /// </summary>
        public void Answer() =>
            _success!([.. Enumerable.Range(_asked.Offset, Math.Clamp(all - _asked.Offset, 0, _asked.Limit)).Select(i => $"{i}")]);

        public void Fail() => _failed!(new TimeoutException());
    }

    private sealed class Pages : IPageNumberDataSource<string>
    {
        public string Asked = "";

        public void Load(int page, int size, Action<string[]> success, Action<Exception> failed) => Asked += $"{page}:{size} ";
    }

    [Fact]
    public void A_list_can_request_an_empty_page()
    {
        var pages = new Pages();
        var source = new PageNumberDataSourceAdapter<string>(pages);
        // Offset 20 with 10 per page is page 2, counted from zero. The callbacks can be null
        // because Pages never calls them.
        source.Load(new Paging(20, 10), null!, null!);
        source.Load(new Paging(0, 0), null!, null!);
        Assert.Equal("2:10 0:0 ", pages.Asked);
        // Offset 5 is not the start of a page of 10, and with size 0 only offset 0 makes sense.
        foreach (var odd in (Paging[])[new Paging(5, 10), new Paging(5, 0)])
            Assert.Throws<InvalidOperationException>(() => source.Load(odd, null!, null!));
    }

    /// <summary>
    /// The window is 600 high and a row 50, so 12 rows are visible. The pool of 14 leaves two to
    /// spare.
    /// </summary>
    private static (string, string) Screen =>
        (
            "Test/List",
            """
            <Object Name="Canvas">
              <Canvas/>
              <Use Template="UI/List" Name="List" Anchor="0 1" Size="400 600">
                <Names _poolSize="14" _rowTemplate="#List/Content/Line" _emptyView="#List/Empty/Text"
                       _progressIndicator="#List/Content/Progress" _errorView="#List/Content/Error" _retryButton="#List/Content/Error/Retry"/>
                <At Path="Content">
                  <Object Name="Line" Size="0 50"><Panel TakesPointer="true"/><Line Label="#Line/Text"/><Object Name="Text"><Label/></Object></Object>
                </At>
              </Use>
            </Object>
            """
        );

    private static Names Open()
    {
        EngineObject.Clone(Assets.Load<SceneObject>("Test/List")!);
        return Scenes.FindFirst<Names>()!;
    }

    /// <summary>The visible items, from the top.</summary>
    private static string Seen(Names list)
    {
        // Corner 0 is at the bottom and corner 1 at the top. A row counts only if it lies wholly
        // inside the window, with 0.1 allowed for rounding. Rows are sorted by height, because
        // reused rows need not be in the order of their items.
        var window = list.CanvasRect.WorldCorners;
        return string.Join(
            ' ',
            list.GetRows()
                .Where(r => r.View.SceneObject.Active)
                .Select(r => (r.Item, Corners: r.View.CanvasRect.WorldCorners))
                .Where(r => r.Corners[1].Y <= window[1].Y + 0.1f && r.Corners[0].Y >= window[0].Y - 0.1f)
                .OrderByDescending(r => r.Corners[0].Y)
                .Select(r => r.Item)
        );
    }

    [Fact]
    public void A_long_list_only_needs_a_few_rows()
    {
        using var client = GameContent.With(Screen);
        var list = Open();
        var area = list.GetComponent<ScrollArea>()!;
        list.SetItems([.. Enumerable.Range(0, 100).Select(i => $"{i}")]);
        client.Step();
        Assert.Equal("0 1 2 3 4 5 6 7 8 9 10 11", Seen(list));
        // The space below the pool stands in for the 86 items without a row: 5000 - 700 = 4300.
        Assert.Equal(50 * 100 - 50 * 14, list.FarSpringHeight);
        Assert.Equal(5000, area.Content.Rect.Height);
        int before = list.Updates;
        // An offset of 200 is four rows. The pool moves from items 0 to 13 to items 3 to 16, which
        // keeps one spare row at each end and fills only three anew.
        area.Offset = 200;
        client.Step();
        Assert.Equal("4 5 6 7 8 9 10 11 12 13 14 15", Seen(list));
        // Only the rows that were moved to the other end have been updated.
        Assert.Equal(3, list.Updates - before);
        // Position 0 is the bottom and 1 the top, whereas Offset grows downwards.
        area.Position = 0;
        client.Step();
        Assert.Equal("88 89 90 91 92 93 94 95 96 97 98 99", Seen(list));
        area.Position = 1;
        client.Step();
        Assert.Equal("0 1 2 3 4 5 6 7 8 9 10 11", Seen(list));

        string? selected = null;
        list.ItemSelected = item => selected = item;
        client.Input.Click(list.GetRows()[2].View);
        client.Step();
        Assert.Equal(("2", 2), (selected, list.SelectedIndex));
        // An empty list shows its empty view and also drops the selection made above.
        list.SetItems([]);
        client.Step();
        Assert.Equal((true, -1), (list.EmptyView!.IsVisible, list.SelectedIndex));
    }

    [Fact]
    public void The_next_page_is_loaded_when_the_end_is_visible()
    {
        using var client = GameContent.With(Screen);
        var list = Open();
        var source = new Source(33);
        list.SetSource(source, 20);
        list.Reload();
        source.Answer();
        client.Step();
        // The first page brings 20 of 33 items, and one request has been made so far.
        Assert.Equal((20, false, 1), (list.Items.Count, list.IsFullyLoaded, source.Requests));
        list.GetComponent<ScrollArea>()!.Position = 0;
        client.Step();
        Assert.Equal(2, source.Requests);
        source.Fail();
        client.Step();
        // Scrolls down again so that the retry button is in view. This must not send a request by
        // itself: the three counted below are the reload, the first scroll and the retry.
        list.GetComponent<ScrollArea>()!.Position = 0;
        client.Step();
        var retry = Assert.Single(list.GetComponentsInChildren<ButtonEx>());
        client.Input.Click(retry);
        client.Step();
        source.Answer();
        // The second page has 13 items, fewer than the 20 asked for, and the list is complete.
        Assert.Equal((33, true, 3), (list.Items.Count, list.IsFullyLoaded, source.Requests));

        // An answer from before the reload must be ignored.
        list.Reload();
        // This source still owes an answer to the reload just made. The new one never answers
        // here, so any item in the list could only come from the late answer.
        var late = source;
        list.SetSource(new Source(3), 20);
        list.Reload();
        late.Answer();
        Assert.Empty(list.Items);
    }
}
