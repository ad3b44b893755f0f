namespace Korvanth.Workshop;

/// <summary>How the paths of computed assets end. They begin with the path of their weapon, item or person.</summary>
public static class AssetNames
{
    public const string Model = "_Model";
    public const string Preview = "_Preview";
    public const string LargePreview = "_PreviewHD";

    /// <summary>How a weapon is held.</summary>
    public const string Hold = "_Hold";

    /// <summary>The mesh of a case.</summary>
    public const string Shell = "_Shell";

    /// <summary>The mesh of a medal.</summary>
    public const string Relief = "_Relief";

    /// <summary>All parts of a weapon in one mesh.</summary>
    public const string Whole = "_C";

    /// <summary>Materials in their four qualities, the simplest first.</summary>
    public static readonly IReadOnlyList<string> Looks = ["_Diffuse", "_BumpedDiffuse", "_BumpedSpecular", "_PBR"];

    /// <param name="layer">0 for the first-person model, 1 for the one that others see.</param>
    public static string WeaponLod(int layer, int level) => $"{Model}/L{layer}_LOD{level}";

    /// <param name="slot">From 1.</param>
    /// <param name="part">The part of the weapon with the sticker. Empty for the body.</param>
    public static string Sticker(int slot, string part) => $"{Model}/Sticker{slot}{EndOf(part)}";

    /// <inheritdoc cref="Sticker"/>
    public static string CharmJoint(string part) => $"{Model}/CharmJoint{EndOf(part)}";

    public static string GlovesLod(string gloves, int level) => $"_LOD/{gloves}_LOD{level}";

    private static string EndOf(string part) => part == "" ? "" : "_" + part;
}
