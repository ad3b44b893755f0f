using System.Globalization;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>The line that says how much of a currency the player lacks.</summary>
internal static class NotEnoughFunds
{
    public static void Show(Label line, float missingAmount, string currency, Color color)
    {
        line.SceneObject.SetActive(missingAmount > 0);
        // The shortest text that means the number: 0.5, not 0.50.
        var amount = TextUtils.WrapText($"{currency} {missingAmount.ToString(CultureInfo.CurrentCulture)}", color);
        line.Text = TextUtils.Format(Texts.Get("Inventory/NotEnoughFunds"), amount);
    }
}
