using System.Globalization;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>The line that shows how much more of a currency the player needs.</summary>
internal static class NotEnoughFunds
{
    public static void Show(Label line, float missingAmount, string currency, Color color)
    {
        line.SceneObject.SetActive(missingAmount > 0);
        var amount = TextUtils.WrapText($"{currency} {missingAmount.ToString(CultureInfo.CurrentCulture)}", color);
        line.Text = TextUtils.Format(Texts.Get("Inventory/NotEnoughFunds"), amount);
    }
}
