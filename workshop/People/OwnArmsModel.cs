/*
 * Builds the skinned meshes of a player's own arms, which are the sleeves with a watch and the
 * pair of gloves, and the bind poses that belong to them. They share one numbering, where bones 0
 * to 6 are the left arm and 7 to 13 the right, and one layout, where Wrist puts the arms 0.2 to
 * either side. Sleeves follow the forearm bone alone, while Tie spreads each glove point over two
 * bones that it finds through the rods of _ties. GlovesForSkins takes grey gloves from GlovePair
 * and gives them coordinates for a skin's texture.
 */
using System.Runtime.InteropServices;
using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>The first-person arms of a player: two sleeves, and two gloves whose fingers move.</summary>
internal static class OwnArmsModel
{
    /// <summary>The bones in the order of their numbers in the mesh.</summary>
    private static readonly Bone[] _bones =
    [
        Bone.ForeL,
        Bone.HandL,
        Bone.ThumbL,
        Bone.FirstFingerL,
        Bone.FirstFingerTipL,
        Bone.FingersL,
        Bone.FingerTipsL,
        Bone.ForeR,
        Bone.HandR,
        Bone.ThumbR,
        Bone.FirstFingerR,
        Bone.FirstFingerTipR,
        Bone.FingersR,
        Bone.FingerTipsR,
    ];

    private const int PerArm = 7;
    private const int Hand = 1;
    /// <summary>
    /// The digits start here, with the thumb at 2 and the first finger at 3. BindPoses subtracts
    /// this number, so that OwnArms.Rest gets 0 for the thumb.
    /// </summary>
    private const int FirstFinger = 2;

    /// <summary>The most triangles of coarse sleeves. With fewer triangles, the fingers of gloves would become pointed.</summary>
    private const int CoarseSleeves = 1300;

    /// <summary>From the mesh to each bone. In the mesh, both wrists are beside each other.</summary>
    public static Matrix4x4[] BindPoses()
    {
        var poses = new Matrix4x4[_bones.Length];
        for (int i = 0; i < poses.Length; i++)
        {
            // For example, i = 10 gives the right arm and bone 3, so its rest is OwnArms.Rest(1,
            // false). The forearm and the hand both rest at the wrist itself.
            var (left, bone) = (i < PerArm, i % PerArm);
            var rest = bone < FirstFinger ? Vector3.Zero : OwnArms.Rest(bone - FirstFinger, left);
            Matrix4x4.Invert(Matrix4x4.CreateTranslation(rest) * Wrist(left), out poses[i]);
        }
        return poses;
    }

    private static Matrix4x4 Wrist(bool left) => Matrix4x4.CreateTranslation(left ? -0.2f : 0.2f, 0, 0);

    /// <param name="coarse">1 for the finest mesh, higher for coarser ones.</param>
    public static Solid Sleeves(ArmsWear wear, float coarse)
    {
        var solid = new Solid { UvScale = 3 };
        foreach (var left in (ReadOnlySpan<bool>)[true, false])
        {
            solid.Bone = (byte)(left ? 0 : PerArm);
            solid.Push(Wrist(left));
            Gloves.Sleeve(solid, default, new(0, 0, -0.36f), wear.Sleeve, wear.Cuff, 0.0105f * coarse, left ? 4 : 1);
            solid.Pop();
        }
        // Shading runs before the watch is added, so the watch has no part in it.
        Occlusion.Shade(solid, 0.09f, 40, 0.9f);
        if (coarse > 1)
            Simplifier.Reduce(solid, CoarseSleeves);
        // The simplifier would remove these small parts.
        solid.Bone = 0;
        // The loop ended on the right arm, so the bone had to go back to 0 for the watch to follow
        // the left forearm.
        solid.Push(Wrist(left: true));
        Watch(solid, wear);
        solid.Pop();
        return solid;
    }

    private static void Watch(Solid solid, ArmsWear wear)
    {
        solid.Paint(Mat.Plain, "#15191C", 0.3f);
        solid.Box(0, 0.0475f, -0.052f, 0.036f, 0.012f, 0.040f, 0.004f);
        solid.Paint(Mat.Plain, "#122F30", 0.4f);
        solid.Box(0, 0.0542f, -0.052f, 0.026f, 0.002f, 0.029f);
        solid.Paint(Mat.Plain, "#4A9C93", 0.2f);
        solid.Box(0, 0.0554f, -0.0475f, 0.016f, 0.0006f, 0.0035f, 0, "B");
        solid.Box(0, 0.0554f, -0.0555f, 0.010f, 0.0006f, 0.0025f, 0, "B");
        solid.Paint(Mat.Cloth, "#1E2A33", 0.05f);
        solid.Box(0, 0.0515f, -0.150f, 0.052f, 0.006f, 0.060f, 0.003f);
        solid.Paint(Mat.Cloth, wear.Panel, 0.05f);
        for (int i = 0; i < 2; i++)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                solid.Push(Place.At(side * 0.0085f, 0.055f, -0.142f - i * 0.017f, side * 32));
                solid.Box(0, 0, 0, 0.021f, 0.0022f, 0.0065f);
                solid.Pop();
            }
    }

    public static Solid GlovePair(ArmsWear wear, float coarse)
    {
        var solid = new Solid { UvScale = 3 };
        foreach (var left in (ReadOnlySpan<bool>)[true, false])
        {
            // Only the points from here on belong to the new glove. Without this start, the second
            // pass would tie and move the left glove again.
            var from = solid.Vertices.Count;
            Gloves.Glove(solid, left, 0.0052f * coarse, wear.Glove, wear.Panel, OwnArms.Modelled);
            Tie(CollectionsMarshal.AsSpan(solid.Vertices)[from..], left);
        }
        Occlusion.Shade(solid, 0.05f, 32, 0.8f);
        return solid;
    }

    private static readonly Shared<int, Solid> _bare = new(MakeBare);

    /// <summary>Gloves for skins. The texture runs from the wrist to the fingertips.</summary>
    public static Solid GlovesForSkins(int level) => _bare[level];

    private static Solid MakeBare(int level)
    {
        // Level 0 has the finest cells, level 1 has cells 1.7 times as large and level 2 has 1.9.
        var solid = GlovePair(new ArmsWear { Glove = "#C0C0C0", Panel = "#9A9A9A" }, level == 0 ? 1 : 1.5f + level * 0.2f);
        Gloves.TakeSkin(solid);
        // X is not used, so the shift to the wrists has no effect here and both gloves use the
        // same part of the texture.
        foreach (ref var v in CollectionsMarshal.AsSpan(solid.Vertices))
            v.LightUv = Items.SkinFrame.OnGlove(v.Position.Z, 0.08f - v.Position.Y);
        return solid;
    }

    /// <summary>Ties each point to the palm, the fingers and the thumb, and moves the glove to its wrist.</summary>
    private static void Tie(Span<Vertex> vertices, bool left)
    {
        var arm = left ? 0 : PerArm;
        foreach (ref var v in vertices)
        {
            // The rods lie around a wrist that has not been moved, so the lookup must come before
            // the shift below. A point of the right glove with first = 3 gets bone 10.
            var (first, other, share) = _ties.At(Joints.Side(v.Position, left));
            (v.Bone0, v.Bone1, v.Weight1) = ((byte)(arm + first), (byte)(arm + other), share);
            v.Position += Wrist(left).Translation;
        }
    }

    private static readonly BoneTies _ties = new(Rods(), Softness: 0.0085f, Depth: 0.006f);

    private static (int Bone, Vector3 From, Vector3 To, float Radius)[] Rods()
    {
        const int thumb = FirstFinger;
        var rods = new List<(int, Vector3, Vector3, float)>();
        for (int finger = 0; finger < 4; finger++)
        {
            var across = new Vector3(0, 0.0315f - finger * 0.0212f, 0);
            // The first finger has bones 3 and 4 for itself, while the other three share 5 and 6.
            // The last two rods of a finger both use its tip bone, so the outermost joint does not
            // bend by itself.
            var root = thumb + (finger == 0 ? 1 : 3);
            rods.Add((Hand, across * 0.6f, OwnArms.Knuckles[0] + across - new Vector3(0, 0, 0.004f), 0.017f));
            rods.Add((root, OwnArms.Knuckles[0] + across, OwnArms.Knuckles[1] + across, 0.0112f));
            rods.Add((root + 1, OwnArms.Knuckles[1] + across, OwnArms.Knuckles[2] + across, 0.0106f));
            rods.Add((root + 1, OwnArms.Knuckles[2] + across, OwnArms.Knuckles[3] + across, 0.0100f));
        }
        rods.Add((thumb, new(-0.029f, 0.044f, 0.048f), new(-0.054f, 0.041f, 0.097f), 0.0125f));
        return [.. rods];
    }
}
