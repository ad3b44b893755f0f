namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>An outline pushed out across: the stuff weapons are made of.</summary>
public sealed class Plate : Step
{
    public Vector2[] Shape = [];
    public float Half = 20;
    public float Bevel = 4;
    public float Taper; // a ground edge: the rim is this much wider than the bevel is deep
    public float Z; // middle of the plate, 0 is the weapon's own middle

    protected override void Build(Kit k) => k.Slab(Shape, Z - Half, Z + Half, Bevel, Taper);
}
