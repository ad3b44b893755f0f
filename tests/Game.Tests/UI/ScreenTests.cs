/*
 * Drives tabs, overlays, popups, dialogs and tooltips through a simulated client and checks what
 * is visible after each action. Most tests clone the markup in Menu; Open then finds its root bar
 * and ties the two pages to their buttons. The pages and the overlay write each opening and
 * closing to a shared log, which Calls reads and empties, so the order of events can be compared
 * as one string. Fades and input need frames, so the tests step the client before they look at the
 * result.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Tests.UI;

public class ScreenTests
{
    /// <summary>
    /// The markup creates the pages, so a test cannot hand them a list of its own; they write to
    /// this shared one instead, in the order in which things happen.
    /// </summary>
    private static readonly PerApp<List<string>> _calls = new(() => []);

    /// <summary>
    /// Empties the log while reading it, so an assertion sees only what happened since the previous
    /// call.
    /// </summary>
    private static string Calls()
    {
        var calls = string.Join(' ', _calls.Value);
        _calls.Value.Clear();
        return calls;
    }

    private abstract class Page<T> : TabController<T>
        where T : Page<T>
    {
        /// <summary>
        /// The answer CanClose gives at once. A test sets it to false to keep the page open.
        /// </summary>
        public bool MayClose = true;

        protected override void OnOpen() => _calls.Value.Add($"+{Name}");

        protected override void OnClose() => _calls.Value.Add($"-{Name}");

        public override void CanClose(Action<bool> canClose) => canClose(MayClose);
    }

    private sealed class First : Page<First>, IReselectableTab
    {
        public void OnReselected() => _calls.Value.Add("again");
    }

    private sealed class Second : Page<Second>;

    private sealed class Over : OverlayTabController<Over>
    {
        protected override void OnOpen() => _calls.Value.Add("+Over");

        protected override void OnClose() => _calls.Value.Add("-Over");
    }

    private sealed class Question : PopupController;

    private sealed class Cover : PopupController;

    /// <summary>A bar with two pages, a third page above them, and two popups, made of the shared templates like real screens.</summary>
    private static (string, string) Menu =>
        (
            "Test/Menu",
            """
            <Object Name="Canvas">
              <Canvas/>
              <CanvasGroup/>
              <Use Template="UI/TabBar/Side" Name="Bar">
                <TabBar _rootTab="true"/>
                <Use Template="UI/TabBar/SideTab" Name="A"/>
                <Use Template="UI/TabBar/SideTab" Name="B"/>
              </Use>
              <Object Name="First" Stretch="162 0 0 0"><First _animatorController="UI/Screen"/></Object>
              <Object Name="Second" Stretch="162 0 0 0"><Second _animatorController="UI/Screen"/></Object>
              <Object Name="Over" Stretch="162 0 0 0">
                <Over _animatorController="UI/Screen" _backButton="#Over/Head/Back"/>
                <Use Template="UI/Head" Name="Head"/>
              </Object>
              <Use Template="UI/Popup" Name="Popup"><Question _animatorController="UI/PopupScreen" _closeButton="#Popup/Card/Close"/></Use>
              <Object Name="Below"><CanvasGroup/><Object Name="Cover"><Cover _type="Fullscreen" _animatorController="UI/Screen"/></Object></Object>
            </Object>
            """
        );

    /// <summary>
    /// Needs a client that was started with Menu. The pages are looked up with inactive objects
    /// included, and the order of the buttons decides the indices: First becomes 0 and Second
    /// becomes 1. No tab is selected yet when this returns.
    /// </summary>
    private static TabBar Open(out First first, out Second second)
    {
        var menu = EngineObject.Clone(Assets.Load<SceneObject>("Test/Menu")!);
        var bar = TabBar.RootTab!;
        first = menu.GetComponentInChildren<First>(true)!;
        second = menu.GetComponentInChildren<Second>(true)!;
        var buttons = bar.GetComponentsInChildren<TabButton>();
        bar.Add(buttons[0], first);
        bar.Add(buttons[1], second);
        return bar;
    }

    private static Client Client() => GameContent.With(Menu);

    [Fact]
    public void A_tab_can_refuse_to_close()
    {
        using var client = Client();
        var bar = Open(out var first, out var second);
        bar.SelectDefault();
        // An index of -1 means no tab, as nothing was selected before the default one.
        Assert.Equal((-1, 0), (bar.PreviousIndex, bar.CurrentIndex));
        Assert.True(First.Instance == first && first.IsVisible && !second.IsVisible);
        // Selecting the tab that is already open calls OnReselected and drops the callback, so the
        // log gets "again" but not "never".
        bar.Select(first, () => _calls.Value.Add("never"));
        first.MayClose = false;
        bar.Select(second);
        // Neither "-First" nor "+Second" may appear, because the refusal comes before anything is
        // closed or opened.
        Assert.Equal("+First again", Calls());
        // A page that refuses is visible again, even if another one has covered it.
        var over = Scenes.FindFirst<Over>(true)!;
        over.Initialize();
        over.Open();
        bar.Select(second);
        Assert.True(first.IsVisible && !over.IsOpened);
        // Throws away the entries of the overlay, so that the next comparison covers only the
        // change of tabs.
        Calls();
        first.MayClose = true;
        bar.Select(second, () => _calls.Value.Add("open"));
        // The old page closes before the new one opens, and the callback runs last, when the new
        // page is already open.
        Assert.Equal("-First +Second open", Calls());
        Assert.Equal((0, 1), (bar.PreviousIndex, bar.CurrentIndex));
        bar.Deselect();
        Assert.Equal((-1, -1), (bar.PreviousIndex, bar.CurrentIndex));
        // A page that was added to the bar refuses another Initialize, unlike the overlay above,
        // which the test had to initialize itself.
        Assert.Throws<InvalidOperationException>(() => first.Initialize());
    }

    [Fact]
    public void A_screen_is_deactivated_after_it_has_faded_out()
    {
        using var client = Client();
        Open(out var first, out _).SelectDefault();
        var group = first.GetComponent<CanvasGroup>()!;
        // Three steps land in the middle of the fade, where the alpha is neither 0 nor 1. Changing
        // the length of the animation means changing these step counts too.
        client.Step(3);
        Assert.InRange(group.Alpha, 0.1f, 0.9f);
        client.Step(20);
        Assert.Equal(1, group.Alpha);
        first.Close();
        client.Step(4);
        // The object must stay active while it fades, or the animation could not be seen; only the
        // later check finds it inactive.
        Assert.True(first.SceneObject.ActiveSelf);
        Assert.InRange(group.Alpha, 0.1f, 0.9f);
        client.Step(10);
        Assert.False(first.SceneObject.ActiveSelf);
    }

    [Fact]
    public void A_screen_stays_visible_until_a_popup_covers_it()
    {
        using var client = Client();
        Open(out _, out _);
        var cover = Scenes.FindFirst<Cover>(true)!;
        var below = cover.Transform.Parent!.GetComponent<CanvasGroup>()!;
        cover.Open();
        client.Step(3);
        Assert.InRange(cover.GetComponent<CanvasGroup>()!.Alpha, 0.1f, 0.9f);
        // The group below keeps its full alpha while the cover is still half transparent, as
        // otherwise the background would show through.
        Assert.Equal(1, below.Alpha);
        client.Step(20);
        Assert.Equal(0, below.Alpha);
        cover.Close();
        // Checked without a step in between: closing brings the group below back at once, before
        // the cover has faded out.
        Assert.Equal(1, below.Alpha);
        // A popup that closes again at once hides nothing.
        cover.Open();
        // Closes the cover after 3 steps, in the middle of its fade. The 20 steps that follow
        // would be enough to hide the group below, as seen above, so an alpha of 1 proves that the
        // hiding was called off.
        client.Step(3);
        cover.Close();
        client.Step(20);
        Assert.Equal(1, below.Alpha);
    }

    [Fact]
    public void Each_press_of_Escape_goes_back_one_step()
    {
        using var client = Client();
        var bar = Open(out var first, out _);
        bar.SelectDefault();
        var over = Scenes.FindFirst<Over>(true)!;
        over.Initialize();
        over.Open();
        Assert.Same(over, bar.TopOverlay);
        Assert.False(first.IsVisible);
        var popup = Scenes.FindFirst<Question>(true)!;
        popup.Open();
        client.Step();
        Assert.Equal((true, true), (popup.IsOpened, over.IsOpened));
        // The popup lies above the overlay, so it takes the first press and the overlay must not
        // react to the same one. The second press closes the overlay and uncovers the page.
        Escape(client);
        Assert.Equal((false, true), (popup.IsOpened, over.IsOpened));
        Escape(client);
        Assert.Equal((false, true), (over.IsOpened, first.IsVisible));
        Assert.Empty(bar.Overlays);
    }

    private static void Escape(Client client)
    {
        client.Input.Tap(Key.Escape);
        client.Step(2);
    }

    [Fact]
    public void Dialogs_wait_for_their_answer()
    {
        using var client = Client();
        string answer = "";
        Dialogs.Confirm("Leave?", "The others play on.", () => answer += "ok", () => answer += "cancel");
        var question = Scenes.FindFirst<Dialog>()!;
        var waiting = Dialogs.ShowProgress("Please wait", "");
        client.Step();
        // The newest dialog is on top, and each has only its own buttons.
        Assert.True(waiting.Transform.SiblingIndex > question.Transform.SiblingIndex);
        Assert.Empty(waiting.GetComponentsInChildren<Button>());
        waiting.Hide();
        client.Step();
        // The variable still holds its reference, so this is true only because a dialog that is
        // gone compares equal to null. Its members can still be read, as the Result of the other
        // dialog shows below.
        Assert.True(waiting == null);
        var buttons = question.GetComponentsInChildren<Button>();
        Assert.Equal(["Cancel", "OK"], buttons.Select(b => b.GetComponentInChildren<Label>()!.Text));
        // The buttons stand in the order just checked, so index 0 is Cancel and only the second
        // callback may run.
        client.Input.Click(buttons[0]);
        client.Step(3);
        Assert.Equal("cancel", answer);
        Assert.Same(Dialogs.Cancel, question.Result);
        Assert.True(question == null);
    }

    [Fact]
    public void A_tooltip_appears_after_a_moment()
    {
        using var client = GameContent.With(
            (
                "Test/Tip",
                """
                <Object Name="Canvas"><Canvas/><Use Template="UI/Button/Icon" Name="Add" Anchor="1 1"><Tip Text="Invite to party"/></Use></Object>
                """
            )
        );
        var button = EngineObject.Clone(Assets.Load<SceneObject>("Test/Tip")!).GetComponentInChildren<Button>()!;
        client.Step();
        // The button is anchored to the corner with the highest coordinates, so a point 5 units
        // inside it hits the button.
        client.Input.PointTo(Screen.Width - 5, Screen.Height - 5);
        // After 15 steps the tooltip must still be missing, after 30 it must be there.
        client.Step(15);
        Assert.Null(SceneObject.Find("Tooltip"));
        client.Step(15);
        var corners = SceneObject.Find("Tooltip")!.CanvasRect.WorldCorners;
        // The tooltip has to stay inside the right edge of the screen, with half a unit allowed
        // for rounding, and lie completely below the button: its corner 2 is lower than corner 0
        // of the button.
        Assert.True(
            corners[2].X <= Screen.Width + 0.5f && corners[2].Y < button.CanvasRect.WorldCorners[0].Y,
            $"{corners[0]} to {corners[2]}"
        );
        client.Input.PointTo(5, 5);
        client.Step(2);
        Assert.Null(SceneObject.Find("Tooltip"));
    }
}
