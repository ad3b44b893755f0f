using System.Runtime.InteropServices;
using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>
/// Builds gloves and sleeves. For the right hand, the wrist is at the origin, the knuckles point along +z, the thumb along +y and the palm
/// along -x.
/// </summary>
public static class Gloves
{
    private const int Fingers = 4;
    private const int LittleFinger = 3;

    /// <param name="color">The colour of the cloth.</param>
    /// <param name="panel">The colour of the back of the hand and the knuckles.</param>
    /// <param name="curl">From 0 for straight fingers to 1 for a hand closed around a grip.</param>
    public static void Glove(Solid solid, bool left, float cell, string color, string panel, float curl = 1)
    {
        var hand = new Clay();
        Palm(hand, left);
        for (int finger = 0; finger < Fingers; finger++)
            Finger(hand, left, finger, curl);
        Thumb(hand, left);

        Vector3 cloth = Color.Parse(color).Linear,
            back = Color.Parse(panel).Linear;
        solid.Paint(Mat.Cloth, color, 0.05f);
        hand.Into(solid, cell, null, (p, normal) => Tone(Joints.Side(p, left), Joints.Side(normal, left), cloth, back));
        solid.Paint(Mat.Plain, panel, 0.15f);
        for (int finger = 0; finger < Fingers; finger++)
            solid.Ball(Joints.Side(Knuckle(finger) + new Vector3(0.0135f, 0, -0.001f), left), new(0.0065f, 0.0095f, 0.0115f), 10, 6);
    }

    private static void Palm(Clay hand, bool left)
    {
        hand.Brick(Joints.Side(new(0.001f, -0.001f, 0.052f), left), new(0.0165f, 0.043f, 0.044f), 0.016f, 0.010f);
        hand.Limb(new(0, 0, -0.02f), new(0, 0, 0.03f), 0.0275f, 0.029f, 0.02f, 0.78f, Vector3.UnitX);
        hand.Egg(Joints.Side(new(-0.014f, 0.026f, 0.035f), left), new(0.020f, 0.022f, 0.034f), 0.014f);
    }

    /// <summary>The position of a finger's first joint. That of the little finger is slightly closer to the wrist.</summary>
    private static Vector3 Knuckle(int finger) => new(0.001f, 0.0315f - finger * 0.0212f, finger == LittleFinger ? 0.084f : 0.090f);

    private static void Finger(Clay hand, bool left, int finger, float curl)
    {
        ReadOnlySpan<float> bends = [52, 74, 62],
            lengths = [0.041f, 0.029f, 0.022f];
        var thick = finger == LittleFinger ? 0.0098f : 0.0112f;
        var size = finger switch
        {
            1 => 1.06f,
            LittleFinger => 0.84f,
            _ => 1,
        };
        var from = Knuckle(finger);
        hand.Egg(Joints.Side(from + new Vector3(0.004f, 0, -0.002f), left), new(0.0135f, 0.0118f, 0.0135f), 0.008f);
        float bent = 0;
        for (int joint = 0; joint < bends.Length; joint++)
        {
            bent += bends[joint] * curl * Maths.DegToRad;
            var to = from + new Vector3(-MathF.Sin(bent), 0, MathF.Cos(bent)) * lengths[joint] * size;
            hand.Limb(Joints.Side(from, left), Joints.Side(to, left), thick, thick - 0.0006f, 0.003f);
            thick -= 0.0006f;
            from = to;
        }
    }

    private static void Thumb(Clay hand, bool left)
    {
        Vector3 root = Joints.Side(new(-0.016f, 0.030f, 0.030f), left),
            knuckle = Joints.Side(new(-0.040f, 0.046f, 0.058f), left),
            tip = Joints.Side(new(-0.058f, 0.040f, 0.086f), left);
        hand.Limb(root, knuckle, 0.0150f, 0.0128f, 0.010f);
        hand.Limb(knuckle, tip, 0.0126f, 0.0108f, 0.003f);
    }

    /// <summary>The colour at a point. A panel covers the back of the hand, and a stripe the first joints of the fingers.</summary>
    private static Vector3 Tone(Vector3 p, Vector3 normal, Vector3 cloth, Vector3 panel)
    {
        if (normal.X <= 0.35f || p.X <= 0.004f)
            return cloth;
        return p.Z is > 0.030f and < 0.080f && MathF.Abs(p.Y) < 0.034f ? panel
            : p.Z is > 0.096f and < 0.112f ? panel * 0.9f
            : cloth;
    }

    /// <summary>Lets a skin replace the colour of the cloth. The shading remains.</summary>
    public static void TakeSkin(Solid solid)
    {
        var vertices = CollectionsMarshal.AsSpan(solid.Vertices);
        for (int triangle = 0; triangle < solid.TriangleMaterials.Count; triangle++)
        for (int corner = 0; corner < 3; corner++)
        {
            ref var v = ref vertices[solid.Indices[triangle * 3 + corner]];
            var isCloth = solid.TriangleMaterials[triangle] == Mat.Cloth;
            v.Light.Y = isCloth ? 1 : 0;
            v.Light.W = isCloth ? Math.Clamp(0.46f * MathF.Pow(v.Tint.X / 0.53f, 0.6f), 0.2f, 0.62f) : 0.43f;
        }
    }

    /// <summary>A sleeve from the wrist to the elbow. Its folds get denser towards the cuff.</summary>
    /// <param name="seed">Selects the positions of creases and spots.</param>
    public static void Sleeve(Solid solid, Vector3 wrist, Vector3 elbow, string color, string cuff, float cell, int seed = 0)
    {
        var length = (elbow - wrist).Length();
        var along = (elbow - wrist) / length;
        var side = Vector3.Cross(along, Vector3.UnitY).Unit();
        var up = Vector3.Cross(side, along);
        var cloth = new Clay
        {
            Bump = p =>
            {
                var q = p - wrist;
                var around = MathF.Atan2(Vector3.Dot(q, up), Vector3.Dot(q, side));
                return Folds(Vector3.Dot(q, along) / length, around, seed);
            },
        };
        cloth.Limb(wrist + along * 0.035f, elbow, 0.0400f, 0.0600f, 0.01f);
        cloth.Limb(elbow, elbow + along * 0.12f, 0.060f, 0.066f, 0.02f);
        var tone = Color.Parse(color).Linear;
        solid.Paint(Mat.Cloth, color, 0.03f);
        cloth.Into(solid, cell, null, (p, _) => tone * Camouflage(p, seed));

        solid.Paint(Mat.Cloth, cuff, 0.08f);
        solid.Rod(wrist + along * 0.004f, wrist + along * 0.064f, 0.0400f, 0.0470f, 20, true, 0.006f);
        solid.Paint(Mat.Plain, "#22262A", 0.3f);
        solid.Rod(wrist + along * 0.024f, wrist + along * 0.042f, 0.0442f, 0.0462f, 20, false);
    }

    /// <param name="along">From 0 at the wrist to 1 at the elbow.</param>
    private static float Folds(float along, float around, int seed)
    {
        var wave = along * 13 + MathF.Sin(around + seed) * 1.5f + MathF.Sin(around * 2 + along * 7 + seed * 2) * 0.8f;
        var valley = 1 - MathF.Abs(MathF.Sin(wave));
        var uneven = 0.55f + 0.45f * MathF.Sin(around * 1.5f + along * 5 + seed);
        return 0.0075f * valley * valley * Maths.Smooth(0.04f, 0.2f, along) * uneven;
    }

    private static float Camouflage(Vector3 p, int seed) =>
        Noise.Fbm(p.X * 1.4f + p.Z * 1.1f + 3, p.Y * 1.2f + p.Z * 0.5f + 3, 13, 3, 5 + seed) switch
        {
            > 0.57f => 0.55f,
            < 0.41f => 1.35f,
            _ => 1,
        };
}
