/*
 * Shows a button for each supported kind of sign-in, hides the others, and passes the id of a
 * clicked one to ClickHandler.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Account;

/// <summary>Lets the player choose how to sign in.</summary>
public sealed class AccountSelectView : View
{
    private CredentialTypeView[] _views = [];

    public Action<CredentialId>? ClickHandler { get; set; }

    public void Initialize(CredentialId[] supported)
    {
        _views = GetComponentsInChildren<CredentialTypeView>(inactive: true);
        foreach (var view in _views)
        {
            view.SetVisible(supported.Contains(view.CredentialId));
            // Reads ClickHandler at the click, so it can be set after Initialize.
            view.ClickHandler = () => ClickHandler?.Invoke(view.CredentialId);
        }
    }
}
