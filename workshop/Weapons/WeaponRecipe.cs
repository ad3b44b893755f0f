namespace Korvanth.Workshop.Weapons;

/// <summary>
/// A weapon as text. Lengths are in whole millimetres: x forward, y up, the origin at the trigger finger. The steps are built in order.
/// Each element is named after its class.
/// </summary>
public sealed class WeaponRecipe : DataAsset, IConstantAsset
{
    /// <summary>The group of weapons whose poses and animations it uses.</summary>
    public string Hold = "Rifle";
    public string Metal = "#33383D";

    /// <summary>The main colour. Skins replace it.</summary>
    public string Shell = "#4A5157";

    /// <summary>The second colour, for grips and stocks. Skins replace it too.</summary>
    public string Second = "#8A5230";
    public string Grip = "#26292C";
    public string Accent = "#F2A33C";

    /// <summary>The positions of stickers as x, y and size. They lie on the left side.</summary>
    public Vector3[] Stickers = [];
    public Vector2 Charm = new(-100, 0);

    /// <summary>The position of the kill counter as x, y and its angle in degrees.</summary>
    public Vector3 Counter;

    /// <summary>Moves the weapon in first person: right, up, forward.</summary>
    public Vector3 Eye;

    /// <summary>The view for the icon: the rotation and the angle from above, in degrees.</summary>
    public Vector2 View;

    /// <summary>The width of the icon divided by its height, for weapons that are much shorter than others of their group.</summary>
    public float IconWidth;
    public Step[] Parts = [];
}
