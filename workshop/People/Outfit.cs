namespace Korvanth.Workshop.People;

/// <summary>Clothing of one skin of a character. Faces are always covered: goggles and scarf.</summary>
public sealed class Outfit : DataAsset
{
    /// <summary>Whose skin it is.</summary>
    public string Character = "";
    public string Jacket = "#4F7487";
    public string Trousers = "#3C4A57";
    public string Vest = "#2F3E4B";
    public string Pouch = "#41535F";
    public string Helmet = "#D7DCD8";

    /// <summary>Patches, straps and knuckles: by this colour a side is known from afar.</summary>
    public string Team = "#1F80B4";
    public string Glove = "#23292E";
    public string Boot = "#2A2D30";
    public string Scarf = "#3B4F5B";
    public string Mask = "#465B68";

    /// <summary>A plate on the back and a bare helmet, rather than a bedroll, a thick scarf and a band about the helmet.</summary>
    public bool Heavy;

    /// <summary>Where creases and blotches lie.</summary>
    public int Seed;
}
