using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>Shows the player's gloves on their first-person arms.</summary>
public sealed class GlovesController : Controller
{
    private PlayerController _player = null!;

    public override void Setup()
    {
        base.Setup();
        _player = this.GetRequireComponent<PlayerController>();
    }

    public override void OnReleased()
    {
        RemoveGloves();
        base.OnReleased();
    }

    public override void OnViewModeChanged(ViewMode viewMode)
    {
        base.OnViewModeChanged(viewMode);
        // The object has no owner before the player is in the room.
        if (viewMode == ViewMode.FPS && _player.Owner?.GetGlovesId() is { } gloves and not InventoryId.None)
            ApplyGloves(gloves);
        else
            RemoveGloves();
    }

    /// <summary>Changes the gloves and sends them to the other clients.</summary>
    public void SetGloves(InventoryId gloves)
    {
        if (!IsMine)
            return;
        if (gloves == InventoryId.None)
        {
            RemoveGloves();
            return;
        }
        PhotonNetwork.player.SetGlovesId(gloves);
        ApplyGloves(gloves);
    }

    private void ApplyGloves(InventoryId gloves)
    {
        if (GlovesManager.HasInstance)
            GlovesManager.Instance.SetGloves(gloves, _player.ArmsLodGroup);
    }

    private void RemoveGloves()
    {
        if (GlovesManager.HasInstance)
            GlovesManager.Instance.ResetGloves(_player.ArmsLodGroup);
    }
}
