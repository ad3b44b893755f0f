using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main;

/// <summary>Tells the player which data the game stores about them. It closes only when they accept.</summary>
public sealed class PrivacyPoliceDialog : PopupController
{
    [Field]
    private Button _acceptButton = null!;

    [Field]
    private BlurProfile _blurProfile = null!;

    protected override BlurProfile BlurProfile => _blurProfile;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _acceptButton.Clicked += () =>
        {
            PrivacyAgreement.AcceptOnDevice();
            Close();
        };
    }
}
