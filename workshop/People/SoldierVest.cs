/*
 * Adds the vest, the things fixed to it and the load on the back to the mesh that a fitting is
 * building. Shell has to run first: it selects the chest bone, and no later method here selects
 * another. The remaining methods place parts in the coordinates of the whole body, with y up and z
 * towards the front, and the outfit's Heavy flag chooses between Pack and Bedroll and lowers the
 * hem.
 */
using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>The vest with its pouches and radio, and the equipment on the back: a pack with a plate, or a bedroll.</summary>
internal static class SoldierVest
{
    private const string Black = "#1F2428";

    public static void Build(CharacterFitting fitting)
    {
        Shell(fitting);
        ChestPlate(fitting);
        Magazines(fitting);
        SidePouches(fitting);
        Radio(fitting);
        if (fitting.Outfit.Heavy)
            Pack(fitting);
        else
            Bedroll(fitting);
        foreach (var x in (ReadOnlySpan<float>)[-0.088f, 0.088f])
            ShoulderStrap(fitting, x);
    }

    /// <summary>The vest itself: the torso enlarged by a finger's width, cut off at the neck, sides and waist.</summary>
    private static void Shell(CharacterFitting fitting)
    {
        // This clay never goes into the solid. It only supplies the distance to the body, from
        // which the vest's surface is derived below.
        var torso = new Clay();
        torso.Limb(new(0, 1.0f, 0), new(0, 1.2f, 0.004f), 0.150f, 0.152f, 0.05f, 0.80f, Vector3.UnitZ);
        torso.Brick(new(0, 1.335f, -0.004f), new(0.172f, 0.145f, 0.112f), 0.085f, 0.05f);
        // A heavy outfit's vest reaches 3 cm lower. The box passed to Add starts at y = 1.0, so it
        // covers either hem; a lower one would need a larger box.
        var hem = fitting.Outfit.Heavy ? 1.030f : 1.060f;
        var vest = new Clay();
        vest.Add(
            new(-0.25f, 1.0f, -0.2f),
            new(0.25f, 1.5f, 0.2f),
            0,
            p =>
            {
                // Above the armpits, the vest narrows towards the straps.
                var halfWide = p.Y > 1.36f ? Maths.Lerp(0.19f, 0.120f, Maths.Smooth(1.33f, 1.42f, p.Y)) : 0.21f;
                // Each value is negative on the side that is kept, and the largest one wins, so a
                // point must pass all the tests. The neck is reversed: it is positive within a
                // rounded hole around y = 1.485. With the final 0.003, which pulls every surface
                // in a little, the opening at x = 0 reaches down to y = 1.485 - 0.085 / 1.1, about
                // 1.408.
                float grown = torso.Distance(p) - 0.026f,
                    sides = MathF.Abs(p.X) - halfWide,
                    ends = MathF.Max(p.Y - 1.475f, hem - p.Y),
                    neck = 0.082f - new Vector2(p.X, (p.Y - 1.485f) * 1.1f).Length();
                return MathF.Max(grown, MathF.Max(MathF.Max(sides, ends), neck)) + 0.003f;
            }
        );
        fitting.On(Bone.Chest);
        fitting.Solid.Paint(Mat.Cloth, fitting.Outfit.Vest, 0.08f);
        // Blends the vest between two bones so that it bends at the waist. The limits of Smooth
        // are given in descending order, so the spine's share is 0 from y = 1.24 upwards and grows
        // to 0.9 at 1.10 and below.
        vest.Into(fitting.Solid, fitting.Cell, p => ((byte)Bone.Chest, (byte)Bone.Spine, Maths.Smooth(1.24f, 1.10f, p.Y) * 0.9f));
    }

    private static void ChestPlate(CharacterFitting fitting)
    {
        var outfit = fitting.Outfit;
        fitting.Piece(new(0, 1.345f, 0.134f), new(0.205f, 0.130f, 0.030f), outfit.Vest);
        for (int i = 0; i < 3; i++)
            fitting.Piece(new(0, 1.305f + i * 0.036f, 0.1495f), new(0.196f, 0.009f, 0.006f), outfit.Pouch, 0, 0.05f, 0.002f);
        // Sits at the height of the uppermost rib (1.305 + 2 * 0.036 = 1.377) and 2.5 mm further
        // forward, so that the rib does not cover it.
        fitting.Piece(new(-0.052f, 1.378f, 0.152f), new(0.070f, 0.032f, 0.008f), outfit.Team, 0, 0.05f, 0.003f);
    }

    /// <summary>Three pouches for magazines with flaps and labels.</summary>
    private static void Magazines(CharacterFitting fitting)
    {
        var outfit = fitting.Outfit;
        for (int i = 0; i < 3; i++)
        {
            // For i = 0, 1, 2 this gives x = -0.076, 0, 0.076, yaw = 9.88, 0, -9.88 degrees and
            // back = 0.009, 0, 0.009. Pouch, flap and label share all three values and so stay
            // together.
            float x = -0.076f + i * 0.076f,
                yaw = -x * 130,
                back = MathF.Abs(x) * 0.12f;
            fitting.Piece(new(x, 1.205f, 0.150f - back), new(0.066f, 0.118f, 0.044f), outfit.Pouch, yaw);
            fitting.Piece(new(x, 1.258f, 0.157f - back), new(0.068f, 0.030f, 0.046f), outfit.Vest, yaw, 0.08f, 0.006f);
            fitting.Piece(new(x, 1.242f, 0.182f - back), new(0.018f, 0.012f, 0.006f), outfit.Team, yaw, 0.1f, 0.002f);
        }
    }

    private static void SidePouches(CharacterFitting fitting)
    {
        fitting.Piece(new(-0.168f, 1.20f, 0.052f), new(0.040f, 0.110f, 0.076f), fitting.Outfit.Pouch, 10);
        fitting.Piece(new(0.168f, 1.20f, 0.052f), new(0.040f, 0.120f, 0.070f), fitting.Outfit.Vest, -10);
    }

    private static void Radio(CharacterFitting fitting)
    {
        fitting.Piece(new(0.115f, 1.435f, 0.105f), new(0.038f, 0.080f, 0.030f), Black, 8, 0.25f, 0.006f, Mat.Plain);
        // Rod uses the solid's current paint, whereas Piece is given its colour, so the aerial
        // needs a Paint of its own.
        fitting.Solid.Paint(Mat.Plain, Black, 0.3f);
        fitting.Solid.Rod(new(0.128f, 1.47f, 0.10f), new(0.140f, 1.60f, 0.075f), 0.0045f, 0.003f, 6);
    }

    private static void Pack(CharacterFitting fitting)
    {
        var outfit = fitting.Outfit;
        // The main bag, the pocket and the bar step backwards, at z = -0.160, -0.200 and -0.228.
        // These steps are smaller than the parts are deep, so each is sunk into the one before and
        // no gap shows.
        fitting.Piece(new(0, 1.335f, -0.160f), new(0.235f, 0.250f, 0.052f), outfit.Vest, 0, 0.08f, 0.018f);
        fitting.Piece(new(0, 1.30f, -0.200f), new(0.190f, 0.180f, 0.050f), outfit.Pouch, 0, 0.08f, 0.018f);
        fitting.Piece(new(0, 1.405f, -0.192f), new(0.130f, 0.034f, 0.012f), outfit.Team, 0, 0.05f, 0.004f);
        fitting.Piece(new(0, 1.335f, -0.228f), new(0.196f, 0.012f, 0.010f), outfit.Vest, 0, 0.08f, 0.003f);
        fitting.Piece(new(-0.105f, 1.16f, -0.150f), new(0.090f, 0.090f, 0.050f), outfit.Pouch, 15);
    }

    /// <summary>A bedroll across the back, held by two straps.</summary>
    private static void Bedroll(CharacterFitting fitting)
    {
        var (solid, outfit) = (fitting.Solid, fitting.Outfit);
        // The quarter turn lays the local y axis across the back, so the roll and its straps can
        // be built as if upright. The inner Push only centres the lathe's profile, which runs from
        // 0 to 0.32; the straps at -0.09 and 0.09 count from the middle and therefore come after
        // the first Pop.
        solid.Push(Place.At(0, 1.30f, -0.185f, 0, 0, 90));
        solid.Paint(Mat.Cloth, outfit.Pouch, 0.05f);
        solid.Push(Matrix4x4.CreateTranslation(0, -0.16f, 0));
        solid.Lathe(14, true, new(0.052f, 0), new(0.064f, 0.012f), new(0.064f, 0.308f), new(0.052f, 0.32f));
        solid.Pop();
        solid.Paint(Mat.Cloth, outfit.Team, 0.05f);
        foreach (var along in (ReadOnlySpan<float>)[-0.09f, 0.09f])
            fitting.Strap(new(0, along, 0), 0.0665f, 0.028f);
        solid.Pop();
        fitting.Piece(new(0, 1.17f, -0.150f), new(0.20f, 0.11f, 0.05f), outfit.Vest, 0, 0.08f, 0.015f);
    }

    /// <summary>A strap over the shoulder with a buckle in front.</summary>
    private static void ShoulderStrap(CharacterFitting fitting, float x)
    {
        var solid = fitting.Solid;
        solid.Paint(Mat.Cloth, fitting.Outfit.Pouch, 0.06f);
        // The path runs from the chest over the shoulder to the back. Multiplying x instead of
        // adding to it moves the strap outwards on either side: 0.088 becomes 0.0968 at the top,
        // and -0.088 becomes -0.0968.
        solid.Tube(
            [
                new(x, 1.395f, 0.128f),
                new(x * 1.06f, 1.452f, 0.092f),
                new(x * 1.10f, 1.492f, 0.030f),
                new(x * 1.10f, 1.488f, -0.045f),
                new(x * 1.04f, 1.440f, -0.112f),
                new(x, 1.375f, -0.140f),
            ],
            _ => new Vector2(0.025f, 0.0085f),
            8
        );
        solid.Paint(Mat.Plain, "#20262B", 0.4f);
        solid.Push(Place.At(x * 1.03f, 1.425f, 0.119f, 0, -38));
        solid.Box(0, 0, 0, 0.058f, 0.022f, 0.012f, 0.003f);
        solid.Pop();
    }
}
