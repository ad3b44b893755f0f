using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Account;

/// <summary>Asks the player how they want to sign in.</summary>
public sealed class AccountSelectView : View
{
    private CredentialTypeView[] _views = [];

    public Action<CredentialId>? ClickHandler { get; set; }

    /// <param name="supported">Only these are offered.</param>
    public void Initialize(CredentialId[] supported)
    {
        _views = GetComponentsInChildren<CredentialTypeView>(inactive: true);
        foreach (var view in _views)
        {
            view.SetVisible(supported.Contains(view.CredentialId));
            view.ClickHandler = () => ClickHandler?.Invoke(view.CredentialId);
        }
    }
}
