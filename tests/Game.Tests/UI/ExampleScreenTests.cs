/*
 * Keeps the example in the UI README working by running the very markup printed there. The test
 * cuts the first xml block out of the page, registers it as a template and opens the screen with
 * the classes below. Their names and their fields must therefore match the README, because the
 * markup fills the fields and nothing here assigns them.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Tests.UI;

/// <summary>The example screen of the README.</summary>
public class ExampleScreenTests
{
    private sealed class FriendRow : Component
    {
        public Label Who = null!;
    }

    private sealed class FriendList : ScrollView<FriendRow, string>
    {
        protected override void UpdateView(RowData row) => row.View.Who.Text = row.Item;

        protected override void OnRowSelected(RowData row, PointerEvent e) { }

        protected override void OnRowDeselected(RowData row) { }
    }

    private sealed class FriendsScreen : TabController<FriendsScreen>
    {
        private static readonly string[] _friends = ["Mira", "Okoro", "Dorn"];

        [Field]
        private SearchField _search = null!;

        [Field]
        private FriendList _list = null!;

        /// <summary>
        /// The filter respects case: "or" finds Okoro and Dorn but not Mira. OnClose removes the
        /// handler, so a closed screen no longer changes its list.
        /// </summary>
        protected override void OnOpen() =>
            _search.ChangedHandler = () => _list.SetItems([.. _friends.Where(f => f.Contains(_search.Text))]);

        protected override void OnClose() => _search.ChangedHandler = null;
    }

    [Fact]
    public void The_example_screen_in_the_documentation_works()
    {
        var page = File.ReadAllText(Path.Combine(GameContent.Folder, "UI", "README.md"));
        // Takes the text between the first xml fence and the next fence. Without such a block the
        // index fails.
        var example = page.Split("```xml")[1].Split("```")[0];
        using var client = GameContent.With(
            ("Test/Friends", example),
            ("Test/Example", "<Object Name=\"Canvas\"><Canvas/><Use Template=\"Test/Friends\"/></Object>")
        );
        // The screen is searched for among inactive objects too, as it has not been opened yet.
        var screen = EngineObject.Clone(Assets.Load<SceneObject>("Test/Example")!).GetComponentInChildren<FriendsScreen>(inactive: true)!;
        screen.Initialize();
        screen.Open();
        client.Step(20);
        client.Input.Click(screen.GetComponentInChildren<TextField>()!);
        client.Step();
        client.Input.Type("or");
        // The handler runs when the search is confirmed, not at each letter.
        client.Input.Tap(Key.Enter);
        client.Step(2);
        Assert.Equal(["Okoro", "Dorn"], screen.GetComponentsInChildren<FriendRow>().Select(r => r.Who.Text));
        Assert.InRange(screen.GetComponentInChildren<FriendList>()!.CanvasRect.Rect.Width, 1200, 1800);
    }
}
