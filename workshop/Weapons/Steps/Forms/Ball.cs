namespace Korvanth.Workshop.Weapons.Steps;

public sealed class Ball : Step
{
    public Vector3 At;
    public Vector3 Radii;
    public float From = -90; // the latitude in degrees where the ball begins
    public float To = 90;
    public int Sides = 14;

    protected override void Build(Kit k) => k.Solid.Ball(At, Radii, k.Sides(Sides), k.Level == 0 ? 8 : 4, From, To);
}
