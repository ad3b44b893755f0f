/*
 * Passes its fields on to Kit.Rod, as a rod between two points of the side view at depth Z.
 */
namespace Korvanth.Workshop.Weapons.Steps;

public sealed class Tube : Step
{
    public Vector2 From;
    public Vector2 To;
    public float Radius = 10;
    public float End = -1;
    public float Z;
    public float Bevel = 2;
    public int Sides = 12;

    protected override void Build(Kit k) => k.Rod(From, To, Radius, End, Sides, Bevel, Z);
}
