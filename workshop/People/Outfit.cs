namespace Korvanth.Workshop.People;

/// <summary>The clothes of a character's skin. Goggles and a scarf always cover the face.</summary>
public sealed class Outfit : DataAsset, IConstantAsset
{
    /// <summary>The character that wears it.</summary>
    public string Character = "";
    public string Jacket = "#4F7487";
    public string Trousers = "#3C4A57";
    public string Vest = "#2F3E4B";
    public string Pouch = "#41535F";
    public string Helmet = "#D7DCD8";

    /// <summary>The colour of patches, straps and knuckles. It shows the team from a distance.</summary>
    public string Team = "#1F80B4";
    public string Glove = "#23292E";
    public string Boot = "#2A2D30";
    public string Scarf = "#3B4F5B";
    public string Mask = "#465B68";

    /// <summary>
    /// If true, the character has a plate on the back and a plain helmet. Otherwise a bedroll, a thick scarf and a band around the helmet.
    /// </summary>
    public bool Heavy;

    /// <summary>Selects the positions of creases and spots.</summary>
    public int Seed;
}
