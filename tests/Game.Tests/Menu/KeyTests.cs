/*
 * Checks that the menu can be used with the keyboard alone: each control has to be reachable,
 * Escape has to lead back, and Enter has to press the main button. Walker does the moving. It
 * presses keys, reads the chosen object from KeyWalk and compares it with the targets that Reach
 * finds. The tests bring up a page, a popup or a dialog, often with a click or a direct call, and
 * then hand over to the keys. They run the menu for a while after each change, because targets are
 * read from what is there at that moment.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Inventory.ItemSelect;
using Korvanth.Vashmere.Main.Market.Filter;
using Korvanth.Vashmere.Main.Market.Trade;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Marketplace;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>Uses the menu only with the keyboard.</summary>
public sealed class KeyTests
{
    /// <summary>Moves through a page with the keyboard.</summary>
    private sealed class Walker(MenuBed menu)
    {
        private Client Client => menu[0];

        /// <summary>
        /// Null while nothing is chosen.
        /// </summary>
        public SceneObject? At => Client.Do(() => KeyWalk.Chosen);

        /// <summary>
        /// Sorted paths, so that two snapshots are equal when the same controls are there, whatever
        /// order they were found in.
        /// </summary>
        public string[] All => Client.Do(() => Reach.FindAll().Select(PathOf).Order().ToArray());

        public void Press(Key key)
        {
            Client.Input.Tap(key);
            // Some key presses scroll a list first.
            menu.Run(0.1);
        }

        /// <summary>Checks that every control can be reached with Tab, or with the arrow keys for the rows of lists.</summary>
        public void AssertReachesAll(string page)
        {
            var reached = new HashSet<SceneObject>();
            // Counts the presses in a row that led to nothing new and stops at three. With two
            // controls, Tab gives A, B, A, B, A and the count goes 0, 0, 1, 2, 3. A single repeat
            // does not end the walk, since a press may also choose nothing.
            for (var known = 0; known < 3; )
            {
                Press(Key.Tab);
                known = At is { } at && reached.Add(at) ? 0 : known + 1;
            }
            // What Tab left out has to be reachable with the arrows. Each walk starts where the
            // one before it ended.
            foreach (var target in Client.Do(Reach.FindAll).Where(target => !reached.Contains(target.Object)))
                Assert.True(CanWalkTo(target), $"{page}: no key leads to {Client.Do(() => PathOf(target))}");
        }

        /// <summary>
        /// Steers towards the target one key at a time and looks up both places again after each
        /// press. Gives up after 60 steps, or at once if the chosen object is not a target, so a
        /// walk in circles ends as a failure.
        /// </summary>
        private bool CanWalkTo(Reach.Target target)
        {
            for (var steps = 0; steps < 60 && At != target.Object; steps++)
            {
                if (Client.Do(() => Reach.Find(At)) is not { } at)
                    return false;
                var way = target.Seen.Center - at.Seen.Center;
                // Rows come first: a target more than half a control's height away is approached
                // vertically, and y grows upwards. With a height of 40, a target 30 higher and 200
                // to the right needs Up first and then Right.
                Press(
                    MathF.Abs(way.Y) > at.Seen.Height / 2 ? (way.Y > 0 ? Key.Up : Key.Down)
                    : way.X > 0 ? Key.Right
                    : Key.Left
                );
            }
            return At == target.Object;
        }

        /// <summary>
        /// Joins the names from the root down to the object, so that a failure tells which control
        /// is meant.
        /// </summary>
        private static string PathOf(Reach.Target target)
        {
            var path = target.Object.Name;
            for (var at = target.Object.Transform.Parent; at != null; at = at.Parent)
                path = $"{at.Name}/{path}";
            return path;
        }
    }

    [Fact]
    public void Every_control_of_every_page_can_be_reached_with_the_keyboard()
    {
        using var menu = new MenuBed("ada");
        menu.Run(1);
        var keys = new Walker(menu);
        foreach (var page in new[] { "Play", "Inventory", "Profile", "Friends", "Clan", "Messages", "Settings" })
        {
            menu.Click(0, "Sidebar/" + page);
            menu.Run(1.5);
            keys.AssertReachesAll(page);
            // Leaves out tabs whose name starts with that of the page. The array is fixed before
            // the first click, since clicks change which tabs exist.
            var tabs = menu[0].Do(() => Scenes.FindAll<TabButton>().Where(tab => !tab.Name.StartsWith(page)).ToArray());
            // The filter runs just before each tab's turn, so a tab that an earlier click
            // destroyed is skipped. Tabs of the sidebar would lead away from the page.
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
    public void Popups_can_be_used_and_closed_with_the_keyboard(string page, string opener)
    {
        using var menu = new MenuBed("ada");
        menu.Run(1);
        menu.Click(0, "Sidebar/" + page);
        menu.Run(1.5);
        var keys = new Walker(menu);
        var before = keys.All;
        menu.Click(0, opener);
        menu.Run(1.5);
        // Makes sure that the popup really opened. Otherwise the comparison after Escape would
        // pass without testing anything.
        Assert.NotEqual(before, keys.All);
        keys.AssertReachesAll(opener);
        keys.Press(Key.Escape);
        menu.Run(1.5);
        Assert.Equal(before, keys.All);
    }

    [Fact]
    public void Escape_leads_back_to_the_first_page_and_then_asks_whether_to_quit()
    {
        using var menu = new MenuBed("ada");
        menu.Click(0, "Sidebar/Settings");
        menu.Run(1.5);
        var keys = new Walker(menu);
        keys.Press(Key.Escape);
        menu.Run(1.5);
        // The first Escape must go back without asking, so the question has to come from the
        // second one.
        Assert.True(menu[0].Do(() => PlayController.Instance!.IsOpened && !Dialogs.AreOpen));
        keys.Press(Key.Escape);
        Assert.True(menu[0].Do(() => Dialogs.AreOpen));
    }

    [Fact]
    public void A_case_is_opened_with_the_keyboard()
    {
        using var menu = new MenuBed("ada");
        menu.Click(0, "Sidebar/Inventory");
        menu.Run(1.5);
        var keys = new Walker(menu);
        menu[0]
            .Do(() =>
                OpenCaseController.Instance!.Open(InventoryManager.Instance.GetItems().First(item => item.Definition!.IsId301To399()))
            );
        menu.Run(1.5);
        keys.AssertReachesAll("the case");
        // When nothing is selected, Enter presses the main button.
        menu[0].Input.PointTo(1, 1);
        keys.Press(Key.Enter);
        menu.Until(() => menu[0].Do(() => InspectController.Instance!.IsOpened), 30);
        menu.Run(1.5);
        keys.AssertReachesAll("the item");
        keys.Press(Key.Escape);
        menu.Run(1.5);
        Assert.True(menu[0].Do(() => InventoryTabController.Instance!.IsOpened && !InspectController.Instance!.IsOpened));
    }

    [Fact]
    public void An_item_is_offered_for_sale_with_the_keyboard()
    {
        const int box = 401;
        using var menu = new MenuBed("ada");
        menu.Click(0, "Sidebar/Inventory");
        menu.Click(0, "InventoryController/Tabs/Market");
        menu.Run(1.5);
        var keys = new Walker(menu);
        menu[0]
            .Do(() =>
                InventoryActions.Execute(
                    InventoryActionId.FindOnMarketplace,
                    InventoryManager.Instance.GetItems().First(item => item.DefinitionId == box)
                )
            );
        menu.Until(() => menu[0].Do(() => TradeController.Instance!.IsOpened));
        menu.Run(1.5);
        keys.AssertReachesAll("the offers");

        menu.ClickText(0, "Sell");
        menu.Run(1.5);
        // Selects the first item that can be offered, and the Enter below then confirms it.
        menu[0].Do(() => menu[0].Input.Click(Scenes.FindFirst<SelectItemView>()!));
        menu.Run(0.5);
        menu[0].Input.PointTo(1, 1);
        keys.Press(Key.Enter);
        menu.Run(1.5);
        // Tab leads to the price, and Enter first ends its edit.
        while (menu[0].Do(() => !Scenes.FindAll<TextField>().Any(field => field.IsEditing)))
            keys.Press(Key.Tab);
        menu[0].Input.Type("12.5");
        menu.Run(0.1);
        // The typed 12.5 appears with two decimals, which shows that the price was taken over
        // while the field was still being edited.
        Assert.True(menu[0].Do(() => Scenes.FindAll<Label>().Any(label => label.Text.Contains("Offer for 12.50"))));
        // This Enter ends the edit. The next one, with nothing selected, presses the main button
        // and sends the offer.
        keys.Press(Key.Enter);
        menu[0].Input.PointTo(1, 1);
        keys.Press(Key.Enter);
        menu.Until(() => menu[0].Do(() => ZenkMarketplaceService.Instance!.GetOpenSaleRequests(box).Length == 1));

        // Escape closes the visible page, not the filter behind it.
        menu.Run(1.5);
        keys.Press(Key.Escape);
        menu.Run(1.5);
        Assert.True(menu[0].Do(() => !TradeController.Instance!.IsOpened && FilterController.Instance!.IsOpened));
    }

    [Fact]
    public void Tab_leads_from_a_clicked_text_field_to_the_next_one()
    {
        using var menu = new MenuBed("ada");
        menu.Click(0, "Sidebar/Inventory");
        menu.Click(0, "InventoryController/Tabs/Market");
        menu.Run(1.5);
        menu[0].Do(() => InventoryActions.Execute(InventoryActionId.FindOnMarketplace, InventoryManager.Instance.GetItems().First()));
        menu.Until(() => menu[0].Do(() => TradeController.Instance!.IsOpened));
        menu.Run(1.5);
        menu.ClickText(0, "Place a request");
        menu.Run(1.5);
        // The field is clicked and not reached by Tab, because the edit that a click starts must
        // also know its successor.
        menu[0].Input.Click(menu[0].Do(() => Scenes.FindAll<TextField>().First(field => field.Name == "Price")));
        menu[0].Input.Tap(Key.Tab);
        menu.Run(0.1);
        // Single fails if the first field is still being edited as well.
        menu[0].Do(() => Assert.Equal("Quantity", Scenes.FindAll<TextField>().Single(field => field.IsEditing).Name));
    }
}
