/*
 * Covers the head in layers on the character's solid: a cloth mask, goggles, a helmet with
 * headphones, and a scarf. Build selects the head bone once for the parts up to the band. Scarf
 * changes to the neck, so parts of the head have to come before it. Outfit.Heavy chooses between
 * two looks, which differ in the lens, the way the helmet shows the team's colour and the
 * thickness of the scarf.
 */
using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>The mask, goggles, helmet and scarf. They cover the whole face, and each team has its own shapes.</summary>
internal static class SoldierHead
{
    private static readonly Vector3 _head = new(0, 1.685f, 0.012f);
    /// <summary>
    /// Static fields get their values in the order of the text, so this must stay below _head.
    /// </summary>
    private static readonly Vector3 _helmet = _head + new Vector3(0, 0.030f, -0.010f);

    public static void Build(CharacterFitting fitting)
    {
        fitting.On(Bone.Head);
        Mask(fitting);
        Goggles(fitting);
        Helmet(fitting);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            Headphone(fitting, side);
        if (!fitting.Outfit.Heavy)
            Band(fitting);
        Scarf(fitting);
    }

    private static void Mask(CharacterFitting fitting)
    {
        fitting.Solid.Paint(Mat.Cloth, fitting.Outfit.Mask, 0.03f);
        // The wrinkles fade out between heights of 1.60 and 1.66, so the face stays smooth.
        var mask = new Clay { Bump = Wrinkles };
        mask.Egg(_head + new Vector3(0, 0, -0.002f), new(0.094f, 0.122f, 0.112f), 0.03f);
        Vector3 jaw = _head + new Vector3(0, -0.075f, 0.050f),
            mouth = _head + new Vector3(0, -0.060f, 0.062f);
        mask.Limb(jaw, mouth, 0.046f, 0.044f, 0.04f);
        mask.Egg(_head + new Vector3(0, -0.018f, 0.112f), new(0.015f, 0.022f, 0.016f), 0.02f);
        mask.Limb(new(0, 1.52f, 0), new(0, 1.60f, 0.006f), 0.066f, 0.064f, 0.03f);
        mask.Into(fitting.Solid, fitting.Cell * 0.8f);
    }

    /// <summary>The wrinkles of the cloth around the neck.</summary>
    private static float Wrinkles(Vector3 p) =>
        -0.0028f * MathF.Sin(p.Y * 130 + MathF.Sin(p.X * 40) * 1.5f) * Maths.Smooth(1.66f, 1.60f, p.Y);

    private static void Goggles(CharacterFitting fitting)
    {
        fitting.Solid.Paint(Mat.Plain, "#1B1F23", 0.25f);
        var frame = new Clay();
        frame.Brick(_head + new Vector3(0, 0.026f, 0.088f), new(0.082f, 0.036f, 0.040f), 0.030f, 0.01f);
        // A cut takes away from what was added before it, so this notch for the nose must follow
        // the brick.
        frame.Egg(_head + new Vector3(0, -0.022f, 0.135f), new(0.020f, 0.026f, 0.03f), 0.012f, cuts: true);
        frame.Into(fitting.Solid, fitting.Cell * 0.7f);
        fitting.Solid.Paint(Mat.Plain, fitting.Outfit.Heavy ? "#2A6F8C" : "#B9642A", 1);
        var lens = new Clay();
        // The lens is as deep as the frame but lies 0.006 further forward, so it stands out of it.
        // It is also narrower and lower, which leaves the frame visible as a rim.
        lens.Brick(_head + new Vector3(0, 0.028f, 0.094f), new(0.070f, 0.026f, 0.040f), 0.024f, 0.004f);
        lens.Egg(_head + new Vector3(0, -0.014f, 0.140f), new(0.018f, 0.022f, 0.03f), 0.012f, cuts: true);
        lens.Into(fitting.Solid, fitting.Cell * 0.7f);
    }

    /// <summary>A helmet that leaves the ears free, with a mount for a lamp.</summary>
    private static void Helmet(CharacterFitting fitting)
    {
        var (solid, outfit) = (fitting.Solid, fitting.Outfit);
        var shell = new Clay();
        shell.Egg(_helmet, new(0.124f, 0.132f, 0.146f), 0.01f);
        // Three cuts make the edge of the helmet descend in steps. With half heights of 0.122, it
        // lies 0.017 above the helmet's middle over the face, 0.028 below it at the ears and 0.083
        // below it at the back.
        shell.Brick(_helmet + new Vector3(0, -0.105f, 0.085f), new(0.2f, 0.122f, 0.125f), 0.03f, 0.012f, cuts: true);
        shell.Brick(_helmet + new Vector3(0, -0.150f, -0.02f), new(0.2f, 0.122f, 0.12f), 0.05f, 0.012f, cuts: true);
        shell.Brick(_helmet + new Vector3(0, -0.205f, -0.1f), new(0.2f, 0.122f, 0.14f), 0.03f, 0.012f, cuts: true);
        Vector3 paint = Color.Parse(outfit.Helmet).Linear,
            stripe = Color.Parse(outfit.Team).Linear;
        // The stripe is 0.042 wide and ends before the lamp's mount. Without Heavy, Band shows the
        // team's colour instead.
        bool IsStriped(Vector3 p) => outfit.Heavy && MathF.Abs(p.X) < 0.021f && p.Z < _helmet.Z + 0.12f;
        solid.Paint(Mat.Plain, outfit.Helmet, 0.30f);
        shell.Into(solid, fitting.Cell * 0.75f, null, (p, _) => IsStriped(p) ? stripe : paint);
        solid.Paint(Mat.Plain, "#24292D", 0.3f);
        solid.Box(_helmet + new Vector3(0, 0.058f, 0.130f), new(0.046f, 0.044f, 0.024f), 0.006f);
        solid.Box(_helmet + new Vector3(0, 0.058f, 0.146f), new(0.024f, 0.026f, 0.014f), 0.004f);
    }

    private static void Headphone(CharacterFitting fitting, float side)
    {
        var (solid, outfit) = (fitting.Solid, fitting.Outfit);
        solid.Paint(Mat.Plain, "#24292D", 0.3f);
        solid.Push(Place.At(side * 0.1205f, _helmet.Y + 0.004f, _helmet.Z - 0.006f, side * 4));
        solid.Box(0, 0, 0, 0.012f, 0.018f, 0.110f, 0.003f);
        solid.Pop();
        solid.Paint(Mat.Plain, outfit.Heavy ? "#2E373E" : "#4A4030", 0.3f);
        // The turn by 90 points the axis of the lathe outwards on either side. The cup reaches
        // from 0.094 to 0.132 and the team's disc starts at 0.130, so it is sunk in by 0.002 and
        // leaves no gap.
        solid.Push(Place.At(side * 0.094f, _helmet.Y - 0.048f, _helmet.Z + 0.004f, 0, 0, side * -90));
        solid.Lathe(12, true, new(0.038f, 0), new(0.042f, 0.010f), new(0.040f, 0.030f), new(0.030f, 0.038f));
        solid.Pop();
        solid.Paint(Mat.Plain, outfit.Team, 0.2f);
        solid.Push(Place.At(side * 0.130f, _helmet.Y - 0.048f, _helmet.Z + 0.004f, 0, 0, side * -90));
        solid.Lathe(10, true, new(0.016f, 0), new(0.016f, 0.004f));
        solid.Pop();
    }

    /// <summary>A cloth around the helmet, lower at the back.</summary>
    private static void Band(CharacterFitting fitting)
    {
        fitting.Solid.Paint(Mat.Cloth, fitting.Outfit.Team, 0.04f);
        var reach = new Vector3(0.17f);
        new Clay()
            .Add(
                _helmet - reach,
                _helmet + reach,
                0,
                p =>
                {
                    var q = p - _helmet;
                    // The band's middle rises by a tenth of Z. It is at 0.027 for Z = 0.15 in
                    // front and at -0.003 for Z = -0.15 at the back.
                    float height = q.Y - 0.012f - q.Z * 0.10f,
                        outwards = (new Vector3(q.X / 0.128f, q.Y / 0.136f, q.Z / 0.150f).Length() - 1) * 0.13f;
                    // The radii are 0.004 larger than those of the shell, so the cloth lies on top
                    // of it.
                    return MathF.Max(outwards - 0.002f, MathF.Abs(height) - 0.020f) - 0.002f;
                }
            )
            .Into(fitting.Solid, fitting.Cell * 0.8f);
    }

    /// <summary>A scarf around the neck. One end of a thick scarf hangs over the chest.</summary>
    private static void Scarf(CharacterFitting fitting)
    {
        var isThin = fitting.Outfit.Heavy;
        fitting.On(Bone.Neck);
        fitting.Solid.Paint(Mat.Cloth, fitting.Outfit.Scarf, 0.03f);
        var scarf = new Clay();
        float thick = isThin ? 0.026f : 0.040f,
            wide = isThin ? 0.074f : 0.092f,
            flat = isThin ? 1 : 0.82f;
        scarf.Add(
            new(-0.16f, 1.42f, -0.16f),
            new(0.16f, 1.62f, 0.17f),
            0,
            p =>
            {
                var q = p - new Vector3(0, 1.515f, 0.008f);
                // The tilt lowers the front, so 0.1 ahead of the neck the ring lies 0.022 lower.
                q.Y += q.Z * 0.22f;
                float around = MathF.Atan2(q.X, q.Z),
                    outwards = new Vector2(q.X, q.Z * 0.94f).Length() - wide;
                // The factors 5 and 11 are whole numbers, so the folds meet without a step behind
                // the neck, where the angle jumps from pi to -pi. They change the thickness by at
                // most 15%, so 0.040 becomes up to 0.046, and the box above must have room for
                // that.
                var folds = 0.10f * MathF.Sin(around * 5 + q.Y * 60) + 0.05f * MathF.Sin(around * 11 - q.Y * 90);
                return new Vector2(outwards, q.Y * flat).Length() - thick * (1 + folds);
            }
        );
        if (!isThin)
            scarf.Limb(new(-0.02f, 1.49f, 0.12f), new(-0.05f, 1.36f, 0.165f), 0.038f, 0.022f, 0.02f, 0.55f, Vector3.UnitZ);
        scarf.Into(fitting.Solid, fitting.Cell);
    }
}
