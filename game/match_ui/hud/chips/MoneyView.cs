/*
 * Shows the amount only for a player that is the user's own, and rewrites the text only when it
 * differs from the last one written.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The player's own money, in modes that have some.</summary>
public sealed class MoneyView : HudComponentView
{
    [Field]
    private Label _text = null!;

    /// <summary>
    /// No amount has been written yet, so the first one, even 0, differs and gets its text.
    /// </summary>
    private int _shownMoney = int.MinValue;

    public override void SetPlayer(PlayerController? player) => SceneObject.SetActive(player != null && player.IsMine);

    public override void UpdateView(PlayerController player)
    {
        if (!player.IsMine)
            return;
        var money = player.Owner!.GetMoney();
        if (money == _shownMoney)
            return;
        _shownMoney = money;
        _text.Text = $"${money}";
    }
}
