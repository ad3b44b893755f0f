namespace Korvanth.Vashmere.Main.Account;

/// <summary>The kinds of sign-in. Their names are stored on the device, so they can't change.</summary>
public enum CredentialId
{
    None = 0,
    GameServices = 1,
    SocialNetwork = 2,
    IosGameServices = 3,
    Token = 4,
    IosAccount = 5,
    DeviceMakerAccount = 6,
}
