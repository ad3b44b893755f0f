using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main;

/// <summary>Tells the player what the game keeps about them. Accepting is the only way out.</summary>
public sealed class PrivacyPoliceDialog : PopupController
{
    [Field]
    private Button _acceptButton = null!;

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
