/*
 * Turns the state of both flags into one text key per update and shows its text through an
 * AlertStateView. UpdateView asks GetTerm for the key and changes the alert only when it differs
 * from _term, the last key handled. An empty key means there is nothing to say and hides the
 * alert.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>Tells players where the flags are, and what to do about it. Hidden while both are at their bases.</summary>
public sealed class FlagStateView : HudComponentView
{
    private AlertStateView _alert = null!;
    private string _term = "";

    public override void Initialize()
    {
        base.Initialize();
        // Fetched before SetShown(false), because the override of SetShown uses it.
        _alert = this.GetRequireComponent<AlertStateView>();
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
        var term = GetTerm(player);
        if (term == _term)
            return;
        _term = term;
        // An empty key only hides the alert and leaves the old text in it.
        if (term != "")
            _alert.SetText(Texts.Get(term));
        SetShown(term != "");
    }

    private static string GetTerm(PlayerController player)
    {
        // The winners are shown at this place.
        if (GameController.Instance.CurrentStateId >= MatchStates.Winners)
            return "";
        var own = FlagManager.Instance.GetFlagState(player.Team).Status;
        var enemy = FlagManager.Instance.GetFlagState(player.Team.GetOpposite());
        // Who watches the carrier doesn't have the flag.
        if (enemy.CarrierViewId == player.ViewId && player.IsMine)
            return own == FlagStatus.AtBase ? "CaptureTheFlag/YouHaveIt" : "CaptureTheFlag/YouHaveItButLostYours";
        // Trouble with the own flag comes first: if it is Dropped while a teammate carries the
        // enemy's, the result is YourFlagIsDropped, not TeamHasIt.
        return own switch
        {
            FlagStatus.Carried => "CaptureTheFlag/YourFlagHaveBeenCaptured",
            FlagStatus.Dropped => "CaptureTheFlag/YourFlagIsDropped",
            _ => enemy.Status == FlagStatus.Carried ? "CaptureTheFlag/TeamHasIt" : "",
        };
    }
}
