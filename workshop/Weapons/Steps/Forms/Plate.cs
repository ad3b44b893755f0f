namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>An outline with a thickness. Most parts of weapons are plates.</summary>
public sealed class Plate : Step
{
    public Vector2[] Shape = [];
    public float Half = 20; // half of the thickness
    public float Bevel = 4;
    public float Taper; // for sharp edges: how much wider the rim is than the bevel is deep
    public float Z; // the middle of the plate; 0 is the middle of the weapon

    protected override void Build(Kit k) => k.Slab(Shape, Z - Half, Z + Half, Bevel, Taper);
}
