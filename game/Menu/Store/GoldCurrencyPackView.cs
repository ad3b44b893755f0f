/*
 * Passes button clicks to a replaceable action, doing nothing if there is none, and shows the
 * price it is given.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>A pack of gold with its price in real money.</summary>
public sealed class GoldCurrencyPackView : View
{
    [Field]
    private Button _button = null!;

    [Field]
    private Label _localizedPriceText = null!;

    public Action? ClickAction { get; set; }

    protected override void OnCreated() => _button.Clicked += () => ClickAction?.Invoke();

    /// <summary>
    /// A pack that can't be bought keeps its price text; just the button is disabled.
    /// </summary>
    public void SetPrice(string localizedPrice, bool canPurchase) =>
        (_localizedPriceText.Text, _button.Interactable) = (localizedPrice, canPurchase);
}
