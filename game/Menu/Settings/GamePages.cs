namespace Korvanth.Vashmere.Settings;

/// <summary>The addresses of the game's web pages. An empty address means that there is no such page.</summary>
public sealed class GamePages : DataAsset
{
    public const string Russian = "Russian";

    /// <summary>Players get the game and its updates there, and can rate it.</summary>
    [Field]
    private string _store = "";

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

    /// <summary>Lets a button open a web page. The button is hidden if there is no address.</summary>
    public static void Link(Button button, string address)
    {
        button.SceneObject.SetActive(address != "");
        button.Clicked += () => Device.OpenLink(address);
    }

    public bool HasStore => _store != "";

    /// <returns>False if the game has no such page.</returns>
    public bool OpenStore() => HasStore && Device.OpenLink(_store);

    public string PrivacyPolicy => Device.Language == Russian ? _privacyPolicyRussian : _privacyPolicy;

    public string Eula => Device.Language == Russian ? _eulaRussian : _eula;
}
