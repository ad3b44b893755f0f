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
    private const float StrapThickness = 0.0026f;

    /// <summary>The bend of a closed finger at each joint, in degrees, and the lengths between the joints.</summary>
    private static readonly float[] _bends = [52, 74, 62],
        _lengths = [0.041f, 0.029f, 0.022f];

    /// <summary>The thumb from its root in the palm to its tip. The radii belong to the same points.</summary>
    private static readonly Vector3[] _thumb =
    [
        new(-0.010f, 0.022f, 0.020f),
        new(-0.030f, 0.045f, 0.050f),
        new(-0.044f, 0.046f, 0.077f),
        new(-0.054f, 0.041f, 0.097f),
    ];
    private static readonly float[] _thumbRadii = [0.0170f, 0.0138f, 0.0130f, 0.0126f];

    /// <param name="color">The colour of the cloth.</param>
    /// <param name="panel">The colour of the knuckles and of the tab on the wrist.</param>
    /// <param name="curl">From 0 for straight fingers to 1 for a hand closed around a grip.</param>
    public static void Glove(Solid solid, bool left, float cell, string color, string panel, float curl = 1)
    {
        var hand = new Clay();
        Palm(hand, left);
        for (int finger = 0; finger < Fingers; finger++)
            Finger(hand, left, finger, curl);
        Thumb(hand, left);

        solid.Paint(Mat.Cloth, color, 0.02f);
        hand.Into(solid, cell);
        var sewing = new Sewing(solid, hand, left, cell);
        Leather(sewing, solid, color);
        for (int finger = 0; finger < Fingers; finger++)
            FingerPads(sewing, finger, curl);
        solid.Paint(Mat.Plain, "#1E2226", 0.1f);
        sewing.Band(0.0085f, 0.0205f, StrapThickness);
        solid.Paint(Mat.Plain, panel, 0.2f);
        sewing.Patch(new(0.012f, -0.0005f, 0.0835f), Vector3.UnitX, Vector3.UnitZ, new(0.0400f, 0.0085f), 0.0045f);
        sewing.Patch(new(0.006f, 0.020f, 0.0145f), new(0.5f, 0.86f, 0), Vector3.UnitZ, new(0.0080f, 0.0036f), 0.0056f, StrapThickness);
    }

    private static void Palm(Clay hand, bool left)
    {
        hand.Limb(new(0, 0, -0.008f), new(0, 0, 0.014f), 0.0262f, 0.0268f, 0.010f, 0.80f, Vector3.UnitX);
        for (int finger = 0; finger < Fingers; finger++)
        {
            var knuckle = Knuckle(finger);
            hand.Limb(
                Joints.Side(new(0, knuckle.Y * 0.42f, 0.018f), left),
                Joints.Side(knuckle - new Vector3(0.001f, 0, 0.004f), left),
                0.0142f,
                0.0140f,
                0.010f
            );
        }
        hand.Egg(Joints.Side(new(-0.011f, 0.024f, 0.036f), left), new(0.016f, 0.018f, 0.028f), 0.012f);
        hand.Egg(Joints.Side(new(-0.009f, -0.022f, 0.034f), left), new(0.014f, 0.014f, 0.028f), 0.012f);
    }

    /// <summary>The position of a finger's first joint. That of the little finger is slightly closer to the wrist.</summary>
    private static Vector3 Knuckle(int finger) => new(0.001f, 0.0315f - finger * 0.0212f, finger == LittleFinger ? 0.084f : 0.090f);

    private static float SizeOf(int finger) =>
        finger switch
        {
            1 => 1.06f,
            LittleFinger => 0.84f,
            _ => 1,
        };

    private static void Finger(Clay hand, bool left, int finger, float curl)
    {
        var thick = finger == LittleFinger ? 0.0096f : 0.0108f;
        var from = Knuckle(finger);
        hand.Egg(Joints.Side(from + new Vector3(0.002f, 0, -0.002f), left), new(0.0130f, 0.0112f, 0.0130f), 0.007f);
        float bent = 0;
        for (int joint = 0; joint < _bends.Length; joint++)
        {
            bent += _bends[joint] * curl * Maths.DegToRad;
            var to = from + new Vector3(-MathF.Sin(bent), 0, MathF.Cos(bent)) * _lengths[joint] * SizeOf(finger);
            hand.Limb(Joints.Side(from, left), Joints.Side(to, left), thick, thick - 0.0006f, 0.003f);
            thick -= 0.0006f;
            from = to;
        }
    }

    private static void Thumb(Clay hand, bool left)
    {
        for (int i = 1; i < _thumb.Length; i++)
            hand.Limb(
                Joints.Side(_thumb[i - 1], left),
                Joints.Side(_thumb[i], left),
                _thumbRadii[i - 1],
                _thumbRadii[i],
                i == 1 ? 0.012f : 0.004f
            );
    }

    /// <summary>Leather where a weapon rubs, and a padded back of the hand.</summary>
    private static void Leather(Sewing sewing, Solid solid, string color)
    {
        solid.Paint(Mat.Cloth, color, 0.12f);
        solid.Tint *= 1.9f;
        sewing.Patch(new(-0.016f, 0.036f, 0.034f), new(-0.30f, 0.85f, -0.42f), _thumb[1] - _thumb[0], new(0.0120f, 0.0120f), 0.0032f);
        sewing.Patch(new(-0.036f, 0.052f, 0.062f), new(-0.45f, 0.88f, -0.20f), _thumb[2] - _thumb[1], new(0.0090f, 0.0100f), 0.0032f);
        sewing.Patch(new(-0.049f, 0.052f, 0.087f), new(-0.55f, 0.82f, -0.15f), _thumb[3] - _thumb[2], new(0.0078f, 0.0090f), 0.0030f);
        sewing.Patch(new(0.012f, 0.001f, 0.051f), Vector3.UnitX, Vector3.UnitZ, new(0.0290f, 0.0170f), 0.0030f);
    }

    /// <summary>A pad on the back of each part of a finger.</summary>
    private static void FingerPads(Sewing sewing, int finger, float curl)
    {
        var from = Knuckle(finger);
        float bent = 0;
        for (int joint = 0; joint < _bends.Length; joint++)
        {
            bent += _bends[joint] * curl * Maths.DegToRad;
            Vector3 along = new(-MathF.Sin(bent), 0, MathF.Cos(bent)),
                outward = new(along.Z, 0, -along.X);
            var length = _lengths[joint] * SizeOf(finger);
            sewing.Patch(from + along * length * 0.56f + outward * 0.01f, outward, along, new(0.0068f, length * 0.29f), 0.0026f);
            from += along * length;
        }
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
