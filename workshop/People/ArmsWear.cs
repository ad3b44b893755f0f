namespace Korvanth.Workshop.People;

/// <summary>The sleeves and gloves that a player sees in first person.</summary>
public sealed class ArmsWear : DataAsset, IConstantAsset
{
    public string Sleeve = "#42606F";
    public string Cuff = "#22313B";
    public string Glove = "#3A4047";

    /// <summary>The colour of the knuckles, and of the stripes on the left sleeve.</summary>
    public string Panel = "#F0963A";
}
