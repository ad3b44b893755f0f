/*
 * Shows the equip and sell buttons for the inspected item and works out their state anew in
 * Refresh. The screen calls Init once, then OnOpen and OnClose as items come and go; while an item
 * is open, the inventory's EquipmentChanged event also leads to Refresh. The item is not stored
 * here but read from InspectController each time. An item that the player does not own is null
 * there, which hides the buttons.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>The buttons below an inspected item. They equip it for one of the teams or find it on the marketplace.</summary>
public sealed class EquipButtons : InspectControllerCustomization<EquipButtons>
{
    [Field]
    private ButtonEx _guardsButton = null!;

    [Field]
    private SceneObject _guardsTick = null!;

    [Field]
    private ButtonEx _raidersButton = null!;

    [Field]
    private SceneObject _raidersTick = null!;

    [Field]
    private ButtonEx _sellButton = null!;

    private static InventoryManager Inventory => InventoryManager.Instance;
    private static ZenkInventoryItem? Item => InspectController.Instance!.Item;

    public override void Init()
    {
        _guardsButton.Clicked += () => Equip(Team.Ct);
        _raidersButton.Clicked += () => Equip(Team.Tr);
        _sellButton.Clicked += GoToMarket;
        Refresh();
    }

    private static void GoToMarket()
    {
        // Taken before the screen closes, because closing sets InspectController.Item to null.
        var item = Item!;
        InspectController.Instance!.Close();
        InventoryActions.Execute(InventoryActionId.FindOnMarketplace, item);
    }

    public override void OnOpen()
    {
        Inventory.EquipmentChanged += Refresh;
        Refresh();
    }

    public override void OnClose()
    {
        if (InventoryManager.HasInstance)
            Inventory.EquipmentChanged -= Refresh;
        // The next item takes a moment to load. Until then, it must not have the buttons of this one.
        Refresh();
    }

    private async void Equip(Team team)
    {
        // Both buttons stay locked while the request runs, so a second click cannot start another
        // one. Refresh unlocks them according to the new state.
        _guardsButton.Interactable = _raidersButton.Interactable = false;
        await AsyncDialogs.AsyncComplete(Inventory.Equip(Item!, team));
        // The wait can outlast the screen or this component, so both are checked before the
        // buttons are touched.
        if (this != null && InspectController.Instance!.IsOpened)
            Refresh();
    }

    private void Refresh()
    {
        Show(_guardsButton, _guardsTick, Team.Ct);
        Show(_raidersButton, _raidersTick, Team.Tr);
        var item = InspectController.Instance == null ? null : Item;
        _sellButton.SceneObject.SetActive(
            item != null && InventoryActions.GetAction(InventoryActionId.FindOnMarketplace) is { } sell && sell.IsAvailable(item)
        );
    }

    private static void Show(ButtonEx button, SceneObject tick, Team team)
    {
        var item = InspectController.Instance == null ? null : Item;
        // The null test comes first: after closing, the item is null and the inventory is not
        // asked at all.
        var canWear = item != null && !Inventory.IsInventoryBlocked && Inventory.IsAvailableForTeam(item.Definition!, team);
        button.SceneObject.SetActive(canWear);
        if (!canWear)
            return;
        var isWorn = ZenkInventoryService.Instance!.GetInventoryItem(item!.Id).HasFlag(team);
        // A team that already wears the item keeps its button as a label with a tick, but it
        // cannot be clicked.
        button.Interactable = !isWorn;
        tick.SetActive(isWorn);
        button.Label!.Text = Texts.Get((isWorn ? "Inspect/For" : "Inspect/EquipFor") + (team == Team.Ct ? "Guards" : "Raiders"));
    }
}
