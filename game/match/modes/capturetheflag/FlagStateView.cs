/*
 * Compares the state of the flag of the given player's team with what is shown at each UpdateView,
 * and switches an alert whose text is set once in Initialize.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>Tells a team that its own flag is not at its base.</summary>
public sealed class FlagStateView : HudComponentView
{
    private AlertStateView _alert = null!;

    public override void Initialize()
    {
        base.Initialize();
        _alert = this.GetRequireComponent<AlertStateView>();
        _alert.SetText(Texts.Get("CaptureTheFlag/YourFlagHaveBeenCaptured"));
        SetShown(false);
    }

    protected override void SetShown(bool shown)
    {
        base.SetShown(shown);
        _alert.SetVisible(shown);
    }

    public override void SetPlayer(PlayerController? player) => SceneObject.SetActive(player != null);

    public override void UpdateView(PlayerController player)
    {
        // None counts as not away, so there is no alert before the flags are at their bases.
        var isAway = FlagManager.Instance.GetFlagState(player.Team).Status is FlagStatus.Dropped or FlagStatus.Carried;
        // Acts only on a change: from Carried to Dropped the alert simply stays.
        if (isAway != IsShown)
            SetShown(isAway);
    }
}
