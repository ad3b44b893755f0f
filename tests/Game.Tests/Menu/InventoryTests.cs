/*
 * Runs the inventory, the shop and the case opening through the client's own managers and
 * controllers, connected to a test backend, and checks what the player then owns, wears and sees.
 * Tests of one player use an InventoryPage, and tests that need the whole menu or a match use a
 * MenuBed. Reads and clicks go through Do on a client, while tasks go through Await. Results that
 * arrive later are waited for with Until, because time in the client passes when the bench runs or
 * steps. Several tests reconnect before their assertions, so that they compare what the backend
 * kept and not just what the client remembers.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Tests.Menu;

public class InventoryTests
{
    /// <summary>
    /// Looked up at each use instead of being stored, so that the lookup happens inside the
    /// delegate that is handed to a client.
    /// </summary>
    private static InventoryManager Manager => InventoryManager.Instance;

    /// <summary>
    /// The steps overlap on purpose: the first skin goes to both teams, the second takes over Ct,
    /// and two knives compete for Tr. What is left at the end shows which slots are shared and
    /// which are separate.
    /// </summary>
    [Fact]
    public void Each_team_has_one_skin_for_each_weapon_and_one_knife()
    {
        using var page = new InventoryPage(
            InventoryId.AWMSport,
            InventoryId.AWMPhoenix,
            InventoryId.KarambitClaw,
            InventoryId.M9BayonetScratch,
            InventoryId.GlovesNeuro
        );
        var (first, second) = (page.Find(InventoryId.AWMSport), page.Find(InventoryId.AWMPhoenix));
        var (karambit, bayonet) = (page.Find(InventoryId.KarambitClaw), page.Find(InventoryId.M9BayonetScratch));
        // Team.None equips for both teams. No later call gives Tr an AWM skin, yet Tr is expected
        // to wear AWMSport at the end.
        page.Await(() => Manager.Equip(first, Team.None));
        // Two changes of the same item at once must not undo each other.
        page.Client.Do(() => Manager.MarkAsSeen(second));
        page.Await(() => Manager.Equip(second, Team.Ct));
        page.Await(() => Manager.Equip(bayonet, Team.Tr));
        // Replaces the bayonet, because a team has one knife whatever its model. Ct got no knife
        // from either call, so its slot must stay null.
        page.Await(() => Manager.Equip(karambit, Team.Tr));
        page.Await(() => Manager.Equip(page.Find(InventoryId.GlovesNeuro), Team.Ct));
        // After a reconnect, everything is still equipped.
        page.Await(() => ZenkPlayerApi.Instance.ReconnectAsync());
        page.Client.Do(() =>
        {
            var worn = Manager.GetEquippedSkins();
            Assert.Equal(InventoryId.AWMPhoenix, worn.GetSkin(Team.Ct, WeaponId.AWM)!.Definition.Id);
            Assert.Equal(InventoryId.AWMSport, worn.GetSkin(Team.Tr, WeaponId.AWM)!.Definition.Id);
            Assert.Equal(InventoryId.KarambitClaw, worn.GetKnife(Team.Tr)!.Definition.Id);
            Assert.Null(worn.GetKnife(Team.Ct));
            // A team without gloves reads as InventoryId.None, whereas a team without a knife
            // reads as null.
            Assert.Equal(
                (InventoryId.GlovesNeuro, InventoryId.None),
                (Manager.GetEquippedGloves()[Team.Ct], Manager.GetEquippedGloves()[Team.Tr])
            );
            // The mark as seen was started without waiting and the equip followed at once. This
            // checks that the mark is still there after both.
            Assert.False(Manager.GetItems().Single(item => item.DefinitionId == (int)InventoryId.AWMPhoenix).TestItemFlags());
        });
    }

    [Fact]
    public void An_item_stays_unequipped_if_the_backend_refuses_it()
    {
        using var page = new InventoryPage();
        // The item comes from MakeUp and not from the constructor, and the backend refuses to
        // equip it.
        page.MakeUp([(int)InventoryId.AWMSport]);
        var item = page.Find(InventoryId.AWMSport);
        var told = 0;
        // Subscribed before the attempt, so that a notification raised during the failing call is
        // counted too.
        page.Client.Do(() => Manager.EquipmentChanged += () => told++);
        Assert.ThrowsAny<Exception>(() => page.Await(() => Manager.Equip(item, Team.Ct)));
        // After the refusal the item has no flag set, and listeners were told exactly once, so
        // that a view can redraw the state that really holds.
        Assert.Equal((0, 1), (item.Flags, told));
    }

    [Fact]
    public void The_inventory_starts_with_new_and_valuable_items()
    {
        using var page = new InventoryPage();
        page.Client.Do(() =>
        {
            var service = ZenkInventoryService.Instance!;
            // Flags of 0 make an item new and 2 make it an old one. The definition is attached by
            // hand because these items do not come from the player's inventory.
            ZenkInventoryItem Item(InventoryId id, bool isNew = false) =>
                new()
                {
                    DefinitionId = (int)id,
                    Definition = service.GetInventoryItemDefinition((int)id),
                    Flags = isNew ? 0 : 2,
                };
            // The expected order from top to bottom. The first entry is the one that is built as
            // new, the others follow by kind, and the StatTrack variant comes before the plain
            // skin.
            InventoryId[] wanted =
            [
                InventoryId.GoldSkull,
                InventoryId.GiftNewYear2019,
                InventoryId.OriginCase,
                InventoryId.RainbowStickerPack,
                InventoryId.OriginBox,
                InventoryId.GlovesNeuro,
                InventoryId.KarambitClaw,
                InventoryId.CharmFeather,
                InventoryId.DeagleRedDragonStatTrack,
                InventoryId.DeagleRedDragon,
                InventoryId.Punisher,
                InventoryId.MedalVeteran2018Gold,
                InventoryId.XP_500Xp,
            ];
            // The index is taken before Reverse, so GoldSkull is the new item although it enters
            // the sort last. Starting from the exact opposite order means that a sort that moves
            // nothing would fail.
            var items = wanted.Select((id, i) => Item(id, isNew: i == 0)).Reverse();
            Assert.Equal(wanted, InventoryOrder.NewFirst.Sort(items).Select(item => (InventoryId)item.DefinitionId));
        });
    }

    [Fact]
    public void The_open_page_shows_every_change()
    {
        using var page = new InventoryPage(InventoryId.AWMSport, InventoryId.Sticker_Dragon);
        page.Open();
        page.Bench.Run(0.3);
        var skin = page.Find(InventoryId.AWMSport);
        // Counted before anything is mounted, so the later checks compare with this number and do
        // not depend on how many markers a cell has by itself.
        var marks = CountStickers();
        page.Await(() => Manager.Equip(skin, Team.Ct));
        // The equip is finished here, but the cell may be redrawn in a later frame, so the check
        // is repeated until the badge for Ct appears.
        page.Residents.Until(() => page.Client.Do(() => Cell().Transform.Find("Worn/Guards")!.SceneObject.Active));
        var sticker = page.Find(InventoryId.Sticker_Dragon);
        page.Await(() => ZenkInventoryService.Instance!.MountInventoryItemAsync(sticker.Id, skin.Id, "sticker_1"));
        page.Residents.Until(() => CountStickers() == marks + 1);
        page.Await(() => ZenkInventoryService.Instance!.UnmountInventoryItemAsync(skin.Id, "sticker_1"));
        // Back at the first count, which shows that the open page also reacts to a removal.
        page.Residents.Until(() => CountStickers() == marks);

        // Searches the rows again at each call, because a view kept from earlier might show
        // another item by now. The index is tested before Item is read, which skips rows with a
        // negative index.
        Component Cell() => Scenes.FindFirst<InventoryScrollView>()!.GetRows().First(row => row.Index >= 0 && row.Item.Id == skin.Id).View;

        int CountStickers() => page.Client.Do(() => Cell().GetComponentsInChildren<IconMarker>().Length);
    }

    [Fact]
    public void Ten_clicks_on_buy_cost_only_once()
    {
        using var page = new InventoryPage();
        page.Open();
        // Taken before the purchase, so that the test does not depend on what the player starts
        // with.
        var (gold, cases) = page.Client.Do(() => (Manager.GetGold(), CountCases()));
        // Hides cases from the list, so that the check at the end proves that the purchase changed
        // what is shown.
        page.Client.Do(() => Scenes.FindFirst<InventoryFilterGroup>()!.SetValue(InventoryFilter.Knives));
        page.Client.Do(() => BuyCaseController.Instance!.Open(Manager.GetItemDefinition((int)InventoryId.OriginCase)));
        page.Bench.Run(0.5);
        var buy = page.Client.Do(() => SceneObject.Find("BuyCase")!.Transform.Find("Card/Foot/Buy")!);
        // The bench does not run between the clicks, so they come faster than an answer from the
        // backend could be handled.
        for (var i = 0; i < 10; i++)
            page.Client.Do(() => page.Client.Input.Click(buy));
        page.Residents.Until(() => page.Client.Do(CountCases) > cases);
        // The wait before this ends with the first delivered case. One more second gives a second
        // purchase the time to show up.
        page.Bench.Run(1);
        // One case costs 100 gold, so a second purchase would show as 200 gold less and two more
        // cases.
        Assert.Equal((gold - 100, cases + 1), page.Client.Do(() => (Manager.GetGold(), CountCases())));
        Assert.False(page.Client.Do(() => BuyCaseController.Instance!.IsOpened));
        // The inventory shows the case, although the player was looking at knives.
        var seen = page.Client.Do(() => Scenes.FindFirst<InventoryTabController>()!.GetItems());
        Assert.Contains(seen, item => item.DefinitionId == (int)InventoryId.OriginCase);

        static int CountCases() => Manager.GetItems().Count(item => item.DefinitionId == (int)InventoryId.OriginCase);
    }

    [Fact]
    public void A_player_opens_a_case_and_equips_the_item()
    {
        using var menu = new MenuBed("Ada");
        // The ids of all items before the case is opened. The item that was won is later found as
        // the one whose id is not in this set.
        var before = menu[0].Do(() => Manager.GetItems().Select(item => item.Id).ToHashSet());
        menu.Click(0, "Sidebar/Inventory");
        Choose(item => item.Definition!.IsId301To399(), "Inventory/Open");
        menu.Click(0, "OpenCase/Page/Open");
        menu.Until(() => menu[0].Do(() => InspectController.Instance!.IsOpened), 30);
        // Single also fails if the case gave nothing or more than one item.
        var won = menu[0].Do(() => Manager.GetItems().Single(item => !before.Contains(item.Id)).Id);
        // Other pages have a stage at the same place. Their cameras would draw the item a second time.
        menu.Until(() => CountItemCameras() == 1);
        menu[0].Do(() => InspectController.Instance!.Close());
        // Checked right after Close without running the menu, so the camera has to stop at once
        // and not in a later frame.
        Assert.Equal(0, CountItemCameras());

        Choose(item => item.Id == won, "Inventory/ItemEquip");
        menu.Until(() => menu[0].Do(() => Manager.GetEquippedSkins().Skins.Length > 0));
        menu.Residents.Await(0, () => ZenkPlayerApi.Instance.ReconnectAsync());
        // Read after the reconnect, so the choice must have reached the backend. Team.None means
        // that the item was equipped for both teams.
        Assert.True(menu[0].Do(() => ZenkInventoryService.Instance!.GetInventoryItem(won).HasFlag(Team.None)));

        // Compares the whole mask with the single bit of the layer, so a camera that draws this
        // layer together with others is not counted.
        int CountItemCameras() =>
            menu[0].Do(() => Scenes.FindAll<Camera>().Count(camera => camera.Running && camera.Mask == 1 << Layers.InventoryInspect));

        // Clicks the first row with a wanted item and then the entry of its popup menu. The pauses
        // let the list and the popup appear first. The entry is found by its translated text, so
        // the term has to be one that this item's menu offers, or First throws.
        void Choose(Predicate<ZenkInventoryItem> isWanted, string term)
        {
            menu.Run(1);
            menu[0]
                .Do(() =>
                    menu[0]
                        .Input.Click(
                            Scenes.FindFirst<InventoryScrollView>()!.GetRows().First(row => row.Index >= 0 && isWanted(row.Item)).View
                        )
                );
            menu.Run(0.5);
            menu[0].Do(() => menu[0].Input.Click(Scenes.FindAll<PopupItemView>().First(entry => entry.Text.Text == Texts.Get(term))));
        }
    }

    [Fact]
    public void Equipped_items_are_visible_to_others_in_the_next_match()
    {
        using var menu = new MenuBed("Ada", "Ben");
        var ada = menu.Residents.IdOf(0);
        // Goes straight into the backend, so Ada's client learns of the knife through the
        // reconnect that follows.
        menu.Residents.Backend.Do(backend => backend.Belongings.Give(ada, (int)InventoryId.KarambitClaw));
        menu.Residents.Await(0, () => ZenkPlayerApi.Instance.ReconnectAsync());
        // Equipped for both teams, so the knife does not depend on the side that Ada joins.
        menu.Residents.Await(
            0,
            () => Manager.Equip(Manager.GetItems().First(item => item.DefinitionId == (int)InventoryId.KarambitClaw), Team.None)
        );
        for (var i = 0; i < 2; i++)
            menu.Play(i, "DeathMatch");
        menu.Until(() => menu.IsInMatch(0) && menu.IsInMatch(1), 120);
        menu.Click(0, "Guards/Join");
        menu.Click(1, "Raiders/Join");
        // Looks through Ben's client, where Ada is a remote player, so the skin must have
        // travelled through the match.
        menu.Until(() => menu[1].Do(() => PlayerManager.Instance.RemotePlayers.Any(CarriesTheClaw)), 60);

        // The pattern is also false while the player has no such weapon yet, so the wait simply
        // goes on.
        static bool CarriesTheClaw(PlayerController player) => player.Weaponry.GetWeapon(3) is { SkinId: InventoryId.KarambitClaw };
    }

    [Fact]
    public void A_purchase_is_delivered_before_it_is_confirmed_and_only_the_best_medal_is_kept()
    {
        using var page = new InventoryPage(InventoryId.MedalAssistanceBronze);
        page.Client.Do(() => InAppManager.Instance.Initialize());
        // Keeps the gold at the moment of each callback, because a later reading could not tell
        // whether the delivery came before the confirmation.
        var results = new List<(PurchaseResult Result, float Gold)>();
        void Buy(string product)
        {
            // Remembers the number of results and waits for one more, so the purchases run one
            // after the other and the list keeps their order.
            var count = results.Count;
            page.Client.Do(() => InAppManager.Instance.Purchase(product, result => results.Add((result, Manager.GetGold()))));
            page.Residents.Until(() => results.Count > count);
        }
        var gold = page.Client.Do(() => Manager.GetGold());
        Buy("gold_pack_100");
        Buy("medal_assistance_gold");
        // Announces the error that the unknown product causes, so it has to come before that
        // purchase.
        page.Client.Expect("InvalidArgumentRpcException");
        Buy("no_such_thing");
        Assert.Equal([true, true, false], results.Select(r => r.Result.Success));
        Assert.Equal(gold + 100, results[0].Gold);
        page.Client.Do(() =>
        {
            // The range covers the ids 100 to 104. The bronze medal from the start must be gone,
            // so exactly one entry is left.
            var medals = Manager.GetItems().Where(item => item.DefinitionId is >= 100 and <= 104);
            Assert.Equal([(int)InventoryId.MedalAssistanceGold], medals.Select(item => item.DefinitionId));
        });
    }

    [Fact]
    public void A_used_offer_disappears_even_after_a_new_connection()
    {
        using var menu = new MenuBed("Ada");
        menu.Residents.Await(0, () => ZenkPlayerApi.Instance.ReconnectAsync());
        menu[0].Do(() => InAppManager.Instance.Initialize());
        Assert.True(HasOffer());
        menu[0].Do(() => SpecialOfferManager.Instance.BuyOffer(SpecialOfferManager.Instance.GetActiveOffer()));
        menu.Until(() => !HasOffer());

        // The backend refuses it from now on, so no receipt is left that would be sent at every start.
        var results = new List<bool>();
        menu[0].Expect("OperationRestrictedRpcException");
        menu[0].Do(() => InAppManager.Instance.Purchase("special_offer_start", result => results.Add(result.Success)));
        menu.Until(() => results.Count == 1);
        menu[0].Do(() => InAppManager.Instance.RestoreTransactions(result => results.Add(result.Success)));
        menu.Until(() => results.Count == 2);
        // The first entry is the refused second purchase, the other one the restore, which
        // succeeds.
        Assert.Equal([false, true], results);

        bool HasOffer() => menu[0].Do(() => SpecialOfferManager.Instance.HasActiveOffer());
    }

    [Fact]
    public void Missing_gold_is_counted_down_with_every_purchase()
    {
        using var page = new InventoryPage();
        page.Open();
        page.Client.Do(() => InAppManager.Instance.Initialize());
        page.Client.Do(() => GoldCurrencyController.Instance!.Open(150.5f, parent: null));
        // The label is found once by its first text and then kept, because that text changes with
        // the purchases.
        var line = page.Client.Do(() =>
            GoldCurrencyController.Instance!.GetComponentsInChildren<Label>().First(label => label.Text.Contains("150.5"))
        );
        page.Client.Do(() => GoldCurrencyController.Instance!.BuyInApp("gold_pack_100"));
        // The space matters, since "150.5" also contains "50.5" and would pass before anything was
        // bought. 150.5 minus 100 leaves 50.5. Open dialogs are waited for as well, so that the
        // next purchase starts from a free page.
        page.Residents.Until(() => page.Client.Do(() => line.Text.Contains(" 50.5") && !Dialogs.AreOpen));
        page.Client.Do(() => GoldCurrencyController.Instance!.BuyInApp("gold_pack_500"));
        // 500 is more than the 50.5 still missing, so the line is hidden instead of showing a
        // negative amount.
        page.Residents.Until(() => page.Client.Do(() => !line.SceneObject.ActiveSelf));
    }

    [Fact]
    public void Free_gold_runs_out_until_the_next_day()
    {
        using var page = new InventoryPage();
        page.Open();
        page.Client.Do(() => InAppManager.Instance.Initialize());
        page.Client.Do(() => GoldCurrencyController.Instance!.Open(0, parent: null));
        Assert.Equal(["Free", "Free", "Free", "Free"], Prices());
        // The tests' backend gives 10,000 a day.
        for (var i = 0; i < 3; i++)
        {
            page.Client.Do(() => GoldCurrencyController.Instance!.BuyInApp("gold_pack_3000"));
            page.Residents.Until(() => page.Client.Do(() => !Dialogs.AreOpen));
        }
        // Three packs use up 9,000 of the 10,000. The 1,000 left are enough for the first three
        // packs but not for the fourth.
        Assert.Equal(["Free", "Free", "Free"], Prices()[..3]);
        // The price has given way to the time until the pack is free again, a little under 24
        // hours.
        Assert.StartsWith("23", Prices()[3]);
        page.Bench.Skip(TimeSpan.FromDays(1));
        page.Residents.Until(() => Prices()[3] == "Free");

        // Returns the button texts in the order in which the views are found, and the checks rely
        // on the pack of 3,000 being the fourth.
        string[] Prices() =>
            page.Client.Do(() =>
                GoldCurrencyController
                    .Instance!.GetComponentsInChildren<GoldCurrencyPackView>()
                    .Select(pack => pack.GetComponentInChildren<Button>()!.GetComponentInChildren<Label>()!.Text)
                    .ToArray()
            );
    }

    [Fact]
    public void An_inventory_with_2000_items_opens_and_scrolls_quickly()
    {
        using var page = new InventoryPage();
        var ids = page.Client.Do(() => Manager.GetAllDefinitions().ConvertAll(definition => definition.NumId));
        // Goes round the list of definitions until there are 2,000 items, so many kinds of cells
        // appear. With 300 definitions, for example, item 300 would have the same one as item 0.
        page.MakeUp(Enumerable.Range(0, 2000).Select(i => ids[i % ids.Count]));
        // Opened once before the measurement, so that work done just the first time does not
        // count.
        page.Open();
        page.Bench.Run(0.5);

        var start = ProcessorTime.OfThisThread;
        page.Client.Do(() => InventoryController.Instance!.Close());
        page.Client.Do(() => InventoryController.Instance!.Open());
        // The first frame belongs to the opening, because work that Open puts off would otherwise
        // not be measured.
        page.Client.Step();
        var opening = (ProcessorTime.OfThisThread - start).TotalMilliseconds;
        Assert.True(opening < 300, $"opened after {opening} ms");

        var list = page.Client.Do(() => Scenes.FindFirst<InventoryScrollView>()!.GetRequireComponent<ScrollArea>());
        var before = page.Client.Busy;
        const int frames = 120;
        for (var i = 1; i <= frames; i++)
        {
            // Moves from nearly 1 down to exactly 0 in equal steps, which is about 17 items a
            // frame.
            page.Client.Do(() => list.Position = 1 - i / (float)frames);
            page.Client.Step();
        }
        var frame = (page.Client.Busy - before).TotalMilliseconds / frames;
        // The limit is about 16.7 ms and applies to the average of the 120 frames.
        Assert.True(frame < 1000 / 60.0, $"{frame} ms a frame");
    }
}
