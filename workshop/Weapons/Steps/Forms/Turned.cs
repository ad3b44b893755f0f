namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>A shape turned on a lathe. Each point of the profile is a radius and a position along the axis.</summary>
public sealed class Turned : Step
{
    public Vector2 At;
    public float Z;
    public Vector2[] Profile = [];
    public bool Up;
    public int Sides = 14;

    protected override void Build(Kit k) => k.Turned(At, Profile, Up, Sides, Z);
}
