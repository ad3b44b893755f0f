/*
 * Links two buttons to document pages and turns a click on the accept button into an acceptance
 * stored on the device, followed by the callback in Accepted.
 */
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main;

/// <summary>Tells the player which data the game stores about them. It closes only when they accept.</summary>
public sealed class PrivacyPoliceDialog : PopupController
{
    [Field]
    private Button _acceptButton = null!;

    [Field]
    private Button _privacyPolicy = null!;

    [Field]
    private Button _licenseAgreement = null!;

    [Field]
    private GamePages _pages = null!;

    [Field]
    private BlurProfile _blurProfile = null!;

    public Action? Accepted { get; set; }

    protected override BlurProfile BlurProfile => _blurProfile;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        GamePages.Link(_privacyPolicy, _pages.PrivacyPolicy);
        GamePages.Link(_licenseAgreement, _pages.Eula);
        _acceptButton.Clicked += () =>
        {
            // Storing comes before the callback, so code in Accepted that reads
            // PrivacyAgreement.IsPendingOnDevice already gets false.
            PrivacyAgreement.AcceptOnDevice();
            Close();
            Accepted?.Invoke();
        };
    }
}
