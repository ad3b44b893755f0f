/*
 * Draws post and cap in dark paint, then the glowing glass between them, and resets s.Glow so that
 * later shapes stay dark. Draw also adds light points to the level's Lanterns. The round solid
 * ends at High, below the glass.
 */
namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A street lamp: who stands below it is seen.</summary>
public sealed class LampPost : Piece
{
    private const float High = 3.3f;

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Plain, "#26343A", .35f);
        s.Lathe(8, false, new(.14f, 0), new(.14f, .3f), new(.07f, .42f), new(.05f, High - .1f), new(.1f, High));
        s.Lathe(8, true, new(.24f, High + .5f), new(.2f, High + .58f), new(.04f, High + .74f));
        s.Paint(Mat.Plain, "#E3A15C");
        s.Glow = 1;
        s.Lathe(8, false, new(.11f, High), new(.2f, High + .5f));
        s.Glow = 0;
        // Three points stand 120 degrees apart, half a metre from the axis and .2 m below the
        // glass, so they surround the post instead of lying inside it.
        foreach (float turn in new[] { 0f, 120, 240 })
            level.Lanterns.Add(
                (
                    Vector3.UnitY * (High - .2f) + new Vector3(MathF.Cos(turn * Maths.DegToRad), 0, MathF.Sin(turn * Maths.DegToRad)) * .5f
                ).Point(s.Matrix)
            );
    }

    public override IEnumerable<Shape> Shapes() => [new(Matrix4x4.Identity, new(.24f, High, .24f), Substance.SolidMetal, Round: true)];
}
