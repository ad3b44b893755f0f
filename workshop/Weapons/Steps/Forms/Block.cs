namespace Korvanth.Workshop.Weapons.Steps;

public sealed class Block : Step
{
    public Vector3 At; // x forward, y up, z to the side
    public Vector3 Size;
    public float Bevel;
    public float Glow;

    protected override void Build(Kit k)
    {
        k.Solid.Glow = Glow;
        k.Box(At.X, At.Y, At.Z, Size.X, Size.Y, Size.Z, Bevel);
        k.Solid.Glow = 0;
    }
}
