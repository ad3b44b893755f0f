namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>Names a place: hands, muzzle, butt, sight, lamp.</summary>
public sealed class Point : Step
{
    public string Name = "";
    public Vector3 At;

    protected override void Build(Kit k) => k.Points[Name] = At;
}
