namespace Korvanth.Vashmere.Settings;

/// <summary>Where the game's pages are. One without an address doesn't exist yet.</summary>
public sealed class GamePages : DataAsset
{
    private const string Russian = "Russian";

    [Field]
    public string Vk = "";

    [Field]
    public string Facebook = "";

    [Field]
    public string Twitter = "";

    [Field]
    public string Discord = "";

    [Field]
    private string _privacyPolicy = "";

    [Field]
    private string _privacyPolicyRussian = "";

    [Field]
    private string _eula = "";

    [Field]
    private string _eulaRussian = "";

    public string PrivacyPolicy => Device.Language == Russian ? _privacyPolicyRussian : _privacyPolicy;

    public string Eula => Device.Language == Russian ? _eulaRussian : _eula;
}
