namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>A pistol grip. It also sets the position of the right hand.</summary>
public sealed class Grip : Step
{
    private const int Ribs = 4;

    public GripShape Shape = Assets.Load<GripShape>("Grips/Swell")!;

    /// <summary>The distance from the usual place behind the trigger.</summary>
    public Vector2 At;
    public float Half = 16; // half of the thickness
    public float Long = 1;

    public Grip() => Paint = "Grip";

    protected override void Build(Kit kit)
    {
        kit.Slab([.. Shape.Outline.Select(p => At + new Vector2(p.X, p.Y * Long))], -Half, Half, 6);
        kit.Paint(Paint, 1.6f);
        for (int i = 0; i < Ribs; i++)
            foreach (var z in (ReadOnlySpan<float>)[-Half, Half])
                kit.Box(At.X - 49 - i * 5, At.Y - (52 + i * 13) * Long, z, 26, 5, 1.6f);
        kit.Points["RightGrip"] = new(At.X - 38, At.Y - 63 * MathF.Min(1, Long), 0);
    }
}
