/*
 * Follows whether the player's kit can be used: SetPlayer hides the button, and UpdateView shows
 * it once the kit allows. IsEnabled doubles as the record of what is shown, so UpdateView calls
 * SetShown only on a change.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>Uses the player's equipment. Only shown when that is possible.</summary>
public sealed class ActionButton : ControlButton
{
    [Field]
    private Image _iconImage = null!;

    protected override void OnInitialize() { }

    public override void SetShown(bool shown)
    {
        base.SetShown(shown);
        SetEnabled(shown);
    }

    public override void SetPlayer(PlayerController? player) => SetShown(false);

    public override void UpdateView(PlayerController player)
    {
        if (!player.IsMine)
            return;
        var kit = player.Weaponry.Kit;
        var isAvailable = kit != null && kit.CanUse();
        if (isAvailable != IsEnabled)
            SetShown(isAvailable);
        // Set on each update, as the kit can change while the button stays shown.
        if (isAvailable)
            _iconImage.Sprite = kit!.Icon;
    }
}
