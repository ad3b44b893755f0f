/*
 * Models the jacket and trousers as one Clay shape and writes it into the character's solid. Build
 * first collects the trunk, sleeves and legs. Then Into makes the mesh, with Tie choosing the
 * bones of a point and Camouflage changing the brightness of its colour. Folds presses the creases
 * into the shape. Creases and spots both depend on the outfit's seed and not on chance, so the
 * same outfit gets the same clothes again.
 */
using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>The jacket and trousers: one mesh from the neck to the ankles with folds and large camouflage spots.</summary>
internal static class SoldierClothes
{
    /// <summary>The height in metres where the jacket ends and the trousers begin.</summary>
    private const float Waist = 1.10f;

    /// <summary>The distance from the middle in metres where the arms begin.</summary>
    private const float Flank = 0.3f;

    private static readonly BoneTies _ties = new(
        [
            ((int)Bone.Hips, new(-0.07f, 0.97f, 0), new(0.07f, 0.97f, 0), 0.12f),
            ((int)Bone.Spine, new(0, 1.08f, 0), new(0, 1.18f, 0), 0.14f),
            ((int)Bone.Chest, new(-0.08f, 1.34f, 0), new(0.08f, 1.34f, 0), 0.13f),
            Rod(Bone.Neck, 0.055f),
            Rod(Bone.ArmL, 0.06f),
            Rod(Bone.ForeL, 0.045f),
            Rod(Bone.ArmR, 0.06f),
            Rod(Bone.ForeR, 0.045f),
            Rod(Bone.ThighL, 0.085f),
            Rod(Bone.ShinL, 0.06f),
            Rod(Bone.ThighR, 0.085f),
            Rod(Bone.ShinR, 0.06f),
        ],
        Softness: 0.045f,
        Depth: 0.03f
    );

    /// <summary>
    /// The rod ends at the bone with the next number, so this only fits bones that are followed in
    /// Bone by the next joint of the same limb.
    /// </summary>
    private static (int, Vector3, Vector3, float) Rod(Bone bone, float radius) => ((int)bone, Joints.At(bone), Joints.At(bone + 1), radius);

    public static void Build(CharacterFitting fitting)
    {
        var outfit = fitting.Outfit;
        var cloth = new Clay { Bump = p => Folds(p, outfit.Seed) };
        Trunk(cloth);
        foreach (var left in (ReadOnlySpan<bool>)[true, false])
        {
            Sleeve(cloth, left ? Bone.ArmL : Bone.ArmR);
            Leg(cloth, left);
        }
        Vector3 jacket = Color.Parse(outfit.Jacket).Linear,
            trousers = Color.Parse(outfit.Trousers).Linear;
        fitting.Solid.Paint(Mat.Cloth, outfit.Jacket);
        // Height alone can't choose the colour, because sleeves that hang below the waist must
        // stay part of the jacket. At a height of 1.0, a point 0.1 from the middle gets the
        // trousers' colour and one at 0.4 the jacket's.
        cloth.Into(
            fitting.Solid,
            fitting.Cell,
            Tie,
            (p, _) => (p.Y < Waist && MathF.Abs(p.X) < Flank ? trousers : jacket) * Camouflage(p, outfit.Seed)
        );
    }

    private static void Trunk(Clay cloth)
    {
        cloth.Egg(new(0, 0.965f, -0.008f), new(0.180f, 0.125f, 0.140f), 0.05f);
        cloth.Limb(new(0, 1.055f, 0), new(0, 1.10f, 0), 0.176f, 0.160f, 0.03f, 0.82f, Vector3.UnitZ);
        cloth.Limb(new(0, 1.0f, 0), new(0, 1.2f, 0.004f), 0.148f, 0.150f, 0.05f, 0.80f, Vector3.UnitZ);
        cloth.Brick(new(0, 1.335f, -0.004f), new(0.172f, 0.145f, 0.112f), 0.085f, 0.05f);
        cloth.Limb(new(-0.15f, 1.425f, -0.008f), new(0.15f, 1.425f, -0.008f), 0.070f, 0.070f, 0.05f);
        cloth.Limb(new(0, 1.45f, 0), new(0, 1.57f, 0.008f), 0.060f, 0.055f, 0.03f);
    }

    private static void Sleeve(Clay cloth, Bone arm)
    {
        Vector3 shoulder = Joints.At(arm),
            elbow = Joints.At(arm + 1),
            wrist = Joints.At(arm + 2);
        cloth.Limb(shoulder, elbow, 0.0735f, 0.0640f, 0.035f);
        cloth.Limb(elbow, wrist, 0.0650f, 0.0470f, 0.025f);
    }

    private static void Leg(Clay cloth, bool left)
    {
        var thigh = left ? Bone.ThighL : Bone.ThighR;
        Vector3 hip = Joints.At(thigh) + Joints.Side(new(0.002f, 0.01f, -0.006f), left),
            knee = Joints.At(thigh + 1),
            ankle = Joints.At(thigh + 2);
        cloth.Limb(hip, knee, 0.1090f, 0.0880f, 0.03f);
        cloth.Limb(knee, ankle + new Vector3(0, 0.09f, 0), 0.0860f, 0.0790f, 0.03f);
        // The trousers are wider above the boots.
        cloth.Egg(ankle + new Vector3(0, 0.135f, 0.004f), new(0.084f, 0.046f, 0.086f), 0.02f);
    }

    private static (byte, byte, float) Tie(Vector3 point)
    {
        var (first, other, share) = _ties.At(point);
        // If one leg pulled at the other's points, the seat of the trousers would tear.
        var isBetweenLegs = (Bone)first is Bone.ThighL or Bone.ThighR && (Bone)other is Bone.ThighL or Bone.ThighR;
        // The share stays as it was. If a point has ThighL first and a share of 0.4 for ThighR,
        // those 0.4 go to the hips.
        return (first, isBetweenLegs ? (byte)Bone.Hips : other, share);
    }

    /// <summary>The depth of the creases, which are densest at knees, ankles, elbows and waist.</summary>
    private static float Folds(Vector3 p, int seed)
    {
        var aside = MathF.Abs(p.X);
        // The limits are given from high to low, so leg is 0 above 1.0 and grows to 1 at 0.9.
        float leg = aside < Flank ? Maths.Smooth(1.0f, 0.9f, p.Y) : 0,
            arm = Maths.Smooth(0.22f, 0.32f, aside);
        float along = arm > 0 && p.Y > 0.98f ? aside * 0.66f - p.Y * 0.75f : p.Y,
            across = aside * 0.75f + p.Y * 0.66f;
        var wave = Maths.Lerp(
            along * 24 + MathF.Sin(p.Z * 13 + aside * 15 + seed) * 1.7f,
            along * 15 + p.Z * 26 + across * 13 + MathF.Sin(along * 9 + seed) * 1.2f,
            arm
        );
        // This is 1 where the sine crosses zero and falls off steeply on both sides, which makes
        // narrow creases between broad folds. The next line weakens them in places, so that they
        // don't run evenly around the limb.
        var valley = 1 - MathF.Abs(MathF.Sin(wave));
        valley *= 0.5f + 0.5f * MathF.Sin(p.Z * 17 - aside * 19 + along * 6 + seed * 2);

        float Near(float height, float narrow) => MathF.Exp(-MathF.Abs(p.Y - height) * narrow);
        var onLeg = 0.45f + Near(0.56f, 10) + 1.5f * Near(0.23f, 11) + 0.6f * Near(0.86f, 14);
        var atWaist = Maths.Smooth(1.16f, 1.08f, p.Y) * (1 - leg) * 0.7f * (1 - arm);
        // Near the ankles, onLeg is about 2, so creases get up to 0.022 deep. Sleeves reach about
        // 0.013 and the waist 0.008, while the chest above 1.16 stays smooth.
        return 0.0110f * valley * valley * (leg * onLeg + arm * 1.15f + atWaist);
    }

    /// <summary>
    /// X keeps its sign here, so the spots differ between left and right, while Folds uses the
    /// distance from the middle and mirrors its creases. Y has a smaller factor than X, which makes
    /// the spots taller than wide.
    /// </summary>
    private static float Camouflage(Vector3 p, int seed) =>
        Noise.Fbm(p.X * 0.9f + p.Z * 0.6f + 3, p.Y * 0.55f + p.Z * 0.2f + 3, 9, 3, 5 + seed) switch
        {
            > 0.56f => 0.70f,
            < 0.40f => 1.16f,
            _ => 1,
        };
}
