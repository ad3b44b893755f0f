namespace Korvanth.Vashmere.Player;

/// <summary>The character and the outfits of a team in a level.</summary>
public sealed class PlayerCharacters
{
    /// <summary>The character's name.</summary>
    [Field]
    private string character = "";

    /// <summary>The outfits. Each player gets one of them.</summary>
    [Field]
    private string[] skins = [];

    public PlayerCharacters() { }

    public PlayerCharacters(string character, params string[] skins) => (this.character, this.skins) = (character, skins);

    public string Character => character;
    public string[] Skins => skins;
}
