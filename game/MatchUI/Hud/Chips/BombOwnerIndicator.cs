/*
 * Turns two facts about the local player, carrying the bomb and standing in a bomb site, into
 * animator triggers. UpdateView compares both with the remembered flags and acts only when one
 * differs, so a trigger is not set again on every update. Hide also clears the flags, so the next
 * update that finds the bomb starts from the beginning.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Reminds players that they have the bomb, and tells them where they can plant it.</summary>
public sealed class BombOwnerIndicator : HudComponentView
{
    private static readonly int _bombStart = Animator.Hash("BombStart");
    private static readonly int _bombSite = Animator.Hash("BombSite");
    private static readonly int _default = Animator.Hash("Default");

    private Animator _animator = null!;
    private bool _hasBomb;
    private bool _inBombSite;

    protected override void OnCreated()
    {
        _animator = this.GetRequireComponent<Animator>();
        Hide();
    }

    public override void Hide()
    {
        base.Hide();
        _hasBomb = _inBombSite = false;
    }

    public override void SetPlayer(PlayerController? player)
    {
        if (player == null || !player.IsMine)
            Hide();
    }

    public override void UpdateView(PlayerController player)
    {
        if (!player.IsMine || !BombManager.IsNetworkReady)
            return;
        var bomb = BombManager.Instance;
        if (_hasBomb != bomb.Carrier.IsBomberView(player.View))
            SetHasBomb(!_hasBomb);
        // A player who receives the bomb inside a site passes this check in the same update,
        // because the site flag is still false then.
        if (!_hasBomb || _inBombSite == bomb.IsInBombSite(player.Transform.Position))
            return;
        _inBombSite = !_inBombSite;
        _animator.SetTrigger(_inBombSite ? _bombSite : _default);
    }

    private void SetHasBomb(bool hasBomb)
    {
        if (!hasBomb)
        {
            // Hide resets both flags, so only the other path has to set one.
            Hide();
            return;
        }
        Show();
        _animator.SetTrigger(_bombStart);
        _hasBomb = true;
    }
}
