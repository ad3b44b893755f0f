namespace Korvanth.Vashmere.Player;

/// <summary>The players of one team on a level: a character and its outfits.</summary>
public sealed class PlayerCharacters
{
    /// <summary>The character's name.</summary>
    [Field]
    private string character = "";

    /// <summary>The outfits of which each player gets one.</summary>
    [Field]
    private string[] skins = [];

    public PlayerCharacters() { }

    public PlayerCharacters(string character, params string[] skins) => (this.character, this.skins) = (character, skins);

    public string Character => character;
    public string[] Skins => skins;
}
