/*
 * Plays through what a player can do with items: exchange skins, open a gift and use experience.
 * Each test gives items to the one client of a MarketPlace, starts the action, and waits until the
 * page closes or the item is gone. Code that touches the client's managers or scene runs inside
 * place[0].Do. The counts afterwards show that items were used up and rewards given exactly once.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Tests.Menu;

public class StoreTests
{
    private const int Skin = 45302;
    private const int Gift = 501;
    private const int Experience = 801;

    [Fact]
    public void Ten_skins_are_exchanged_for_one_of_the_next_rarity()
    {
        using var place = new MarketPlace(1);
        // Read before the exchange, as the new skin is later recognised by a value one higher than
        // this.
        var rarity = place[0].Do(() => InventoryManager.Instance.GetSkinValue(Skin));
        place.Give(0, [.. Enumerable.Repeat(Skin, 10)]);
        place.Act(0, InventoryActionId.Craft, Skin);

        // Rows 1 to 10 are clicked. With row 0 already selected, the first nine clicks make ten
        // skins, and the tenth click must change nothing.
        var rows = place[0].Do(() => Scenes.FindFirst<CraftScrollView>()!.GetRows().Select(row => row.View).ToArray());
        // The first skin is already selected. The eleventh can't be selected.
        foreach (var row in rows[1..11])
        {
            place[0].Input.Click(row);
            place.Bench.Run(0.1);
        }
        // Other pages may have buttons of this type too, so the right one is found by the
        // CraftController among its parents.
        var button = place[0].Do(() => Scenes.FindAll<ButtonWithProgress>().First(b => b.GetComponentInParents<CraftController>() != null));
        for (var i = 0; i < 10; i++)
            place[0].Input.Click(button);
        place.Bench.Until(() => place[0].Do(() => !CraftController.Instance!.IsOpened), 60);

        // Ten skins were given and one is left, so the player held eleven: a refused eleventh row
        // must not be used up.
        Assert.Equal(1, place.Count(0, Skin));
        Assert.Single(
            place[0].Do(() => InventoryManager.Instance.GetSkinItems()),
            item => place[0].Do(() => InventoryManager.Instance.GetSkinValue(item.DefinitionId)) == rarity + 1
        );
        place.AssertTruth(0);
    }

    [Fact]
    public void Opening_a_gift_gives_one_item_and_uses_it_up()
    {
        using var place = new MarketPlace(1);
        place.Give(0, Gift);
        place[0].Do(() => OpenGiftController.Instance!.Open(InventoryManager.Instance.GetItems().First(item => item.DefinitionId == Gift)));
        place.Bench.Run(0.5);
        // Counted while the gift is still there. Losing the gift and gaining one item leaves the
        // same number, so before is also the expected count afterwards.
        var before = place[0].Do(() => InventoryManager.Instance.GetItems().Length);
        for (var i = 0; i < 10; i++)
            place[0].Input.Click(place[0].Do(() => OpenGiftController.Instance!.Transform.Find("Page/Open")!));
        place.Bench.Until(() => place[0].Do(() => !OpenGiftController.Instance!.IsOpened), 60);
        Assert.Equal((0, before), (place.Count(0, Gift), place[0].Do(() => InventoryManager.Instance.GetItems().Length)));
        place.AssertTruth(0);
    }

    [Fact]
    public void An_experience_item_works_once_and_for_ever()
    {
        using var place = new MarketPlace(1);
        place.Give(0, Experience);
        var before = place[0].Do(() => ProfileManager.Instance.GetLevelXp());
        place.Act(0, InventoryActionId.UseXpItem, Experience);
        place.Bench.Until(() => place.Count(0, Experience) == 0, 60);
        // Time for a second reward to arrive, if there were one. The exact sum of before + 500
        // would then fail.
        place.Bench.Run(1);
        Assert.Equal(before + 500, place[0].Do(() => ProfileManager.Instance.GetLevelXp()));
        // The player may end the game before their client stores its statistics.
        var player = place[0].Do(() => ZenkPlayerService.Instance!.Player!.Id);
        Assert.Equal(before + 500, place.Bench.Backend.Do(backend => backend.Stats.Get(player, "level_xp")));
    }
}
