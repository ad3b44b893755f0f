/*
 * Redraws the label only when the money changes or a recent gain expires. UpdateView compares the
 * owner's money with the amount last shown, and Show stores both numbers as it writes them.
 */
using System.Globalization;
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the player's money, in modes with money.</summary>
public sealed class MoneyView : HudComponentView
{
    private const float GainSeconds = 5;

    [Field]
    private Label _text = null!;

    /// <summary>
    /// The minimum value means that nothing has been shown yet, so the first amount does not count
    /// as a gain.
    /// </summary>
    private int _shownMoney = int.MinValue;

    /// <summary>The money that was earned recently. It is shown for a while.</summary>
    private int _gain;
    private float _gainEnd;

    public override void SetPlayer(PlayerController? player) => SceneObject.SetActive(player != null && player.IsMine);

    public override void UpdateView(PlayerController player)
    {
        if (!player.IsMine)
            return;
        var money = player.Owner!.GetMoney();
        // This comes before the comparison below, which would return while the money is unchanged
        // and leave the old gain visible.
        if (_gain > 0 && Time.Now > _gainEnd)
            Show(money, gain: 0);
        if (money == _shownMoney)
            return;
        // Gains add up while one is still shown: going from 800 to 1100 shows +300, and then 1400
        // shows 300 + 1400 - 1100 = +600. Spending clears the gain.
        var gain = _shownMoney == int.MinValue || money < _shownMoney ? 0 : _gain + money - _shownMoney;
        _gainEnd = Time.Now + GainSeconds;
        Show(money, gain);
    }

    private void Show(int money, int gain)
    {
        (_shownMoney, _gain) = (money, gain);
        var news = gain > 0 ? string.Create(CultureInfo.InvariantCulture, $" <color=#F4F7F8>+{gain:N0}</color>") : "";
        _text.Text = string.Create(CultureInfo.InvariantCulture, $"${money:N0}{news}");
    }
}
