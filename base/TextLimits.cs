namespace Korvanth.Base;

/// <summary>How long the texts of players can be. Fields of the game stop there, and servers refuse more.</summary>
public static class TextLimits
{
    public const int ChatLine = 1000;
    public const int ClanName = 30;
    public const int ClanTag = 5;

    /// <summary>The shortest name or tag of a clan.</summary>
    public const int ShortestOfClan = 2;
}
