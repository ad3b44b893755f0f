using System.Globalization;
using Korvanth.Vashmere.Items;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>The line that shows how much more of a currency the player needs. It counts down as they get some.</summary>
internal sealed class NotEnoughFunds(Label line, Currency currency, string sign, Color color)
{
    private float _needed;

    private float Missing => MathF.Round(_needed - InventoryManager.Instance.GetCurrencyAmount(currency), 2);

    /// <summary>Shows the amount until <see cref="Hide"/> is called. Nothing is shown if it is 0.</summary>
    public void Show(float missingAmount)
    {
        _needed = missingAmount > 0 ? InventoryManager.Instance.GetCurrencyAmount(currency) + missingAmount : 0;
        Refresh();
        InventoryManager.Instance.CurrenciesUpdated += Refresh;
    }

    public void Hide()
    {
        if (InventoryManager.HasInstance)
            InventoryManager.Instance.CurrenciesUpdated -= Refresh;
    }

    private void Refresh()
    {
        line.SceneObject.SetActive(Missing > 0);
        var amount = TextUtils.WrapText($"{sign} {Missing.ToString(CultureInfo.CurrentCulture)}", color);
        line.Text = TextUtils.Format(Texts.Get("Inventory/NotEnoughFunds"), amount);
    }
}
