namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>A named point, for example for the hands, the muzzle or the lamp.</summary>
public sealed class Point : Step
{
    public string Name = "";
    public Vector3 At;

    protected override void Build(Kit k) => k.Points[Name] = At;
}
