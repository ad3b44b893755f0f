namespace Korvanth.Workshop.People;

/// <summary>Sleeves and gloves as their owner sees them.</summary>
public sealed class ArmsWear : DataAsset
{
    public string Sleeve = "#42606F";
    public string Cuff = "#22313B";
    public string Glove = "#3A4047";

    /// <summary>Knuckles, and the stripes on the left sleeve.</summary>
    public string Panel = "#F0963A";
}
