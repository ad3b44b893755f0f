/*
 * Ties a button to one CredentialId and reports its clicks through ClickHandler; without a
 * handler, a click does nothing.
 */
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Account;

/// <summary>The button for one kind of sign-in.</summary>
public sealed class CredentialTypeView : View
{
    [Field]
    private CredentialId _credentialId;

    public CredentialId CredentialId => _credentialId;

    public Action? ClickHandler { get; set; }

    protected override void OnCreated() => this.GetRequireComponent<Button>().Clicked += () => ClickHandler?.Invoke();
}
