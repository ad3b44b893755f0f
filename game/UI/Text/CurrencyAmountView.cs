/*
 * Shows an integer amount in a label, formatted with the current culture.
 */
namespace Korvanth.Vashmere.UI;

public sealed class CurrencyAmountView : View
{
    [Field]
    private Label _amountText = null!;

    public void SetAmount(int amount) => _amountText.Text = amount.ToString();
}
