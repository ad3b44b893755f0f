/*
 * Sends the typed code through PromoCode.Activate under a progress dialog and reports the result
 * in a message. The OK button follows the text and is enabled only while the field is not empty.
 * Success closes the popup; other results leave it open with the text unchanged.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Store;

/// <summary>A popup for promo codes. If a code is refused, the popup stays open so that the player can correct it.</summary>
public sealed class PromoCodeController : PopupController
{
    [Field]
    private TextField _inputField = null!;

    [Field]
    private Button _okButton = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _inputField.Changed += text => _okButton.Interactable = text.Length > 0;
        _okButton.Clicked += UsePromoCode;
    }

    protected override void OnOpen()
    {
        _inputField.Text = "";
        _okButton.Interactable = false;
        _inputField.BeginEdit();
    }

    private async void UsePromoCode()
    {
        var progress = Dialogs.ShowProgress(Texts.Get("Dialogs/Processing"), Texts.Get("Common/PleaseWait"));
        var (term, isRefused) = await PromoCode.Activate(_inputField.Text);
        progress.IfAlive()?.Hide();
        // An empty key means a lost connection, which the menu reports itself, so a message here
        // would be a second one.
        if (term == "")
            return;
        var title =
            term == "Common/Success" ? "Common/Attention"
            : isRefused ? "Common/Warning"
            : "Common/Error";
        Dialogs.Message(Texts.Get(title), Texts.Get(term));
        // The popup may have been destroyed during the await, hence the check before Close.
        if (term == "Common/Success" && this != null)
            Close();
    }
}
