namespace Korvanth.Vashmere.Player;

/// <summary>The models of one team in a level: a character and its outfits.</summary>
public sealed class PlayerCharacters
{
    /// <summary>The character's name.</summary>
    [Field]
    private string character = "";

    /// <summary>Each player gets one of these outfits.</summary>
    [Field]
    private string[] skins = [];

    public PlayerCharacters() { }

    public PlayerCharacters(string character, params string[] skins) => (this.character, this.skins) = (character, skins);

    public string Character => character;
    public string[] Skins => skins;
}
