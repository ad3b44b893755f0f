namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>A cable, a strap or a wire.</summary>
public sealed class Cord : Step
{
    public Vector3[] Path = [];
    public float Radius = 3;

    protected override void Build(Kit k) => k.Cord(Path, Radius);
}
