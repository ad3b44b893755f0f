/*
 * Adds the belt, its buckle, three pouches and the holster to the character's solid. Belt selects
 * the hips as the bone and the pieces after it rely on that, so Holster, which changes to the
 * right thigh, comes last.
 */
using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>The belt with its buckle and pouches, and the holster on the right thigh.</summary>
internal static class SoldierBelt
{
    public static void Build(CharacterFitting fitting)
    {
        Belt(fitting);
        var outfit = fitting.Outfit;
        fitting.Piece(new(0, 1.012f, 0.146f), new(0.050f, 0.040f, 0.012f), "#8A9298", 0, 0.7f, 0.003f, Mat.Metal);
        fitting.Piece(new(-0.135f, 1.0f, 0.095f), new(0.072f, 0.090f, 0.045f), outfit.Pouch, 50);
        fitting.Piece(new(-0.10f, 1.0f, -0.125f), new(0.100f, 0.085f, 0.045f), outfit.Pouch, 25);
        fitting.Piece(new(0.09f, 1.0f, -0.130f), new(0.080f, 0.085f, 0.045f), outfit.Vest, -25);
        Holster(fitting);
    }

    private static void Belt(CharacterFitting fitting)
    {
        fitting.On(Bone.Hips);
        fitting.Solid.Paint(Mat.Plain, "#22272B", 0.2f);
        new Clay()
            .Add(
                new(-0.25f, 0.95f, -0.2f),
                new(0.25f, 1.08f, 0.2f),
                0,
                p =>
                {
                    // The ratio to the ellipse times 0.15, about its mean radius, is nearly a
                    // distance in metres. It is negative everywhere inside, so the belt is a
                    // filled slab and not a ring.
                    var outwards = (new Vector2(p.X / 0.170f, (p.Z + 0.004f) / 0.138f).Length() - 1) * 0.15f;
                    // The larger distance keeps only what is inside both the ellipse and the slab,
                    // and the last 0.003 rounds the edges. The belt spans heights from 0.973 to
                    // 1.027.
                    return MathF.Max(outwards - 0.014f, MathF.Abs(p.Y - 1.000f) - 0.024f) - 0.003f;
                }
            )
            .Into(fitting.Solid, fitting.Cell);
    }

    private static void Holster(CharacterFitting fitting)
    {
        fitting.On(Bone.ThighR);
        fitting.Piece(new(0.212f, 0.80f, 0.005f), new(0.038f, 0.180f, 0.088f), "#20252A", -4, 0.2f, 0.008f, Mat.Plain);
        fitting.Piece(new(0.222f, 0.905f, -0.012f), new(0.026f, 0.070f, 0.040f), "#2E3338", -4, 0.3f, 0.006f, Mat.Plain);
        fitting.Solid.Paint(Mat.Plain, "#20252A", 0.1f);
        fitting.Strap(new(0.106f, 0.78f, 0), 0.108f, 0.024f, 0.002f, sides: 16);
    }
}
