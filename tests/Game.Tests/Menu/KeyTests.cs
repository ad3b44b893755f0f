using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>The menu without a mouse.</summary>
public sealed class KeyTests
{
    /// <summary>What the pointer could press on a page, and the keys that lead there from anywhere.</summary>
    private sealed class Walker(MenuBed menu)
    {
        private Client Client => menu[0];

        public SceneObject? At => Client.Do(() => KeyWalk.Chosen);

        public string[] All => Client.Do(() => Reach.FindAll().Select(PathOf).Order().ToArray());

        public void Press(Key key)
        {
            Client.Input.Tap(key);
            // Some keys scroll first.
            menu.Run(0.1);
        }

        /// <summary>Goes around with Tab, and with the arrows to what Tab leaves out: the rows of lists.</summary>
        public void AssertReachesAll(string page)
        {
            var reached = new HashSet<SceneObject>();
            for (var known = 0; known < 3; )
            {
                Press(Key.Tab);
                known = At is { } at && reached.Add(at) ? 0 : known + 1;
            }
            foreach (var target in Client.Do(Reach.FindAll).Where(target => !reached.Contains(target.Object)))
                Assert.True(CanWalkTo(target), $"{page}: no key leads to {Client.Do(() => PathOf(target))}");
        }

        private bool CanWalkTo(Reach.Target target)
        {
            for (var steps = 0; steps < 60 && At != target.Object; steps++)
            {
                if (Client.Do(() => Reach.Find(At)) is not { } at)
                    return false;
                var way = target.Seen.Center - at.Seen.Center;
                Press(
                    MathF.Abs(way.Y) > at.Seen.Height / 2 ? (way.Y > 0 ? Key.Up : Key.Down)
                    : way.X > 0 ? Key.Right
                    : Key.Left
                );
            }
            return At == target.Object;
        }

        private static string PathOf(Reach.Target target)
        {
            var path = target.Object.Name;
            for (var at = target.Object.Transform.Parent; at != null; at = at.Parent)
                path = $"{at.Name}/{path}";
            return path;
        }
    }

    [Fact]
    public void Keys_reach_whatever_the_mouse_can_press_on_every_page()
    {
        using var menu = new MenuBed("ada");
        menu.Run(1);
        var keys = new Walker(menu);
        foreach (var page in new[] { "Play", "Inventory", "Profile", "Friends", "Clan", "Messages", "Settings" })
        {
            menu.Click(0, "Sidebar/" + page);
            menu.Run(1.5);
            keys.AssertReachesAll(page);
            var tabs = menu[0].Do(() => Scenes.FindAll<TabButton>().Where(tab => !tab.Name.StartsWith(page)).ToArray());
            foreach (var tab in tabs.Where(tab => menu[0].Do(() => tab != null && tab.GetComponentInParents<Sidebar>() == null)))
            {
                menu[0].Input.Click(tab);
                menu.Run(1.5);
                keys.AssertReachesAll($"{page}, {tab.Name}");
            }
        }
    }

    [Theory]
    [InlineData("Play", "PlayController/Offer")]
    [InlineData("Play", "PlayController/Season")]
    [InlineData("Play", "Purse/Gold/Add")]
    [InlineData("Play", "Purse/Coins/Add")]
    [InlineData("Play", "Area/Start")]
    [InlineData("Inventory", "Items/Order")]
    public void What_opens_over_a_page_is_worked_and_left_with_keys(string page, string opener)
    {
        using var menu = new MenuBed("ada");
        menu.Run(1);
        menu.Click(0, "Sidebar/" + page);
        menu.Run(1.5);
        var keys = new Walker(menu);
        var before = keys.All;
        menu.Click(0, opener);
        menu.Run(1.5);
        Assert.NotEqual(before, keys.All);
        keys.AssertReachesAll(opener);
        keys.Press(Key.Escape);
        menu.Run(1.5);
        Assert.Equal(before, keys.All);
    }
}
