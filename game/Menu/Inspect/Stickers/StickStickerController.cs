using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Adds stickers to the inspected weapon and removes them. The player sees a preview, and the button confirms it.</summary>
public sealed class StickStickerController : InspectControllerCustomization<StickStickerController>
{
    private static readonly Log _log = Log.GetLogger(nameof(StickStickerController));

    [Field]
    private InspectManager2 _inspectManager2 = null!;

    [Field]
    private StickerApplyControl _stickerApplyControl = null!;

    private ZenkInventoryItem? _skinItem;

    /// <summary>Null while the player removes a sticker.</summary>
    private ZenkInventoryItem? _stickerItem;
    private byte? _position;

    /// <summary>Raised when the player has added or removed a sticker, or has cancelled.</summary>
    public event Action? Ended;

    /// <summary>True while the player adds or removes a sticker.</summary>
    public bool IsBusy => _skinItem != null;

    private static InventoryManager Inventory => InventoryManager.Instance;

    public override void Init()
    {
        _stickerApplyControl.Initialize();
        _stickerApplyControl.StickRequested = Stick;
        _stickerApplyControl.UnstickRequested = Unstick;
        _stickerApplyControl.PointSelected = PreviewAt;
        _stickerApplyControl.Cancelled = Cancel;
        _stickerApplyControl.Hide();
    }

    /// <summary>Lets the player add a sticker. Opens the inspection screen if it is closed.</summary>
    /// <param name="position">The place that is selected at first, from 1. Null selects the first free one.</param>
    public void StartSticking(ZenkInventoryItem skinItem, ZenkInventoryItem stickerItem, byte? position = null)
    {
        ArgumentNullException.ThrowIfNull(skinItem);
        ArgumentNullException.ThrowIfNull(stickerItem);
        Start(skinItem, stickerItem, position);
    }

    /// <summary>Lets the player remove a sticker. Opens the inspection screen if it is closed.</summary>
    /// <param name="position">The place that is selected at first, from 1. Null selects none.</param>
    public void StartUnsticking(ZenkInventoryItem skinItem, byte? position = null)
    {
        ArgumentNullException.ThrowIfNull(skinItem);
        Start(skinItem, null, position);
    }

    private void Start(ZenkInventoryItem skinItem, ZenkInventoryItem? stickerItem, byte? position)
    {
        (_skinItem, _stickerItem, _position) = (skinItem, stickerItem, position);
        if (InspectController.Instance!.IsOpened)
            OnOpen();
        else
            InspectController.Instance.Open(skinItem);
    }

    public override void OnOpen()
    {
        if (_skinItem == null)
            return;
        var stickers = Inventory.GetStickerProperties(_skinItem);
        if (_stickerItem != null)
            _stickerApplyControl.ShowStick(stickers, Inventory.GetStickerDefinition(_stickerItem.DefinitionId));
        else
            _stickerApplyControl.ShowUnstick(stickers);
        if (_position is { } position)
            _stickerApplyControl.SelectPoint(position);
    }

    private void PreviewAt(byte position)
    {
        var stickers = _skinItem!.ItemProperties.GetSlotValues();
        if (_stickerItem != null)
            stickers[position] = (InventoryId)_stickerItem.DefinitionId;
        else
            stickers.Remove(position);
        if (_inspectManager2.CurrentItem is InspectWeapon { WeaponMap: { } map } weapon)
            StickerManager.Instance.ApplyStickers(weapon.WeaponId, map, stickers);
        else
            _log.Error("Something went wrong, InspectWeapon is null", this);
    }

    /// <summary>Removes the preview from the weapon.</summary>
    private void Cancel()
    {
        _inspectManager2.ApplyDecorations(_skinItem!.ItemProperties);
        End();
    }

    private void Stick(byte position) => Complete(Inventory.ApplySticker(_skinItem!, _stickerItem!, position));

    private void Unstick(byte position) => Complete(Inventory.RemoveSticker(_skinItem!, position));

    private async void Complete(Task change)
    {
        // The progress dialog blocks further clicks meanwhile.
        await AsyncDialogs.AsyncComplete(change);
        if (this == null)
            return;
        if (change.IsCompletedSuccessfully || !IsBusy)
            End();
        else
            Cancel();
    }

    private void End()
    {
        (_skinItem, _stickerItem) = (null, null);
        if (_stickerApplyControl != null)
            _stickerApplyControl.Hide();
        Ended?.Invoke();
    }

    public override void OnClose() => End();
}
