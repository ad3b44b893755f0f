namespace Korvanth.Vashmere.Settings;

/// <summary>The addresses of the game's web pages. An empty address means that there is no such page.</summary>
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
