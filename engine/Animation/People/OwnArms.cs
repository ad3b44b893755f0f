using Korvanth.Engine.Geometry;

namespace Korvanth.Engine.Animation;

/// <summary>The first-person arms. The sleeves lead to points below the screen, so no shoulder is needed.</summary>
public static class OwnArms
{
    /// <summary>The thumb, both parts of the index finger, and both parts of the other fingers.</summary>
    public const int FingerBones = 5;

    /// <summary>How far the fingers of the mesh are closed.</summary>
    public const float Modelled = 0.45f;

    /// <summary>The cosine of the angle by which a wrist can bend.</summary>
    private const float LeastAhead = 0.70f;

    private static readonly Vector3 _elbowL = new(-0.27f, -0.72f, 0.16f);
    private static readonly Vector3 _elbowR = new(0.475f, -0.735f, -0.237f);
    private static readonly Vector3 _thumb = new(-0.016f, 0.030f, 0.030f);
    private static readonly Quaternion _thumbAlong = Arc(new(-0.042f, 0.010f, 0.056f), new(-0.034f, 0.058f, 0.006f));

    /// <summary>The bend of a closed finger at each joint, in degrees.</summary>
    public static readonly float[] Bend = [52, 74, 62];

    /// <summary>The joints of the right hand relative to the wrist: knuckles, two more rows of joints, and finger tips.</summary>
    public static readonly Vector3[] Knuckles = MakeKnuckles();

    public static Vector3 Elbow(bool left) => left ? _elbowL : _elbowR;

    /// <summary>
    /// The transform of the forearm at the wrist. +z points away from the elbow. It rotates half as far as the hand, and follows a hand that
    /// points forward, because the wrist would bend too far.
    /// </summary>
    internal static Matrix4x4 Forearm(in Matrix4x4 hand, bool left)
    {
        var z = (hand.Translation - Elbow(left)).Unit();
        var ahead = Vector3.UnitZ.Direction(hand).Unit();
        var least = Maths.Lerp(-1, LeastAhead, Maths.Smooth(0.2f, 0.7f, ahead.Z));
        var straight = Vector3.Dot(z, ahead);
        if (straight < least)
            z = ahead * least + (z - ahead * straight).Unit() * MathF.Sqrt(1 - least * least);
        var up = Vector3.UnitY + Vector3.UnitY.Direction(hand) * 0.45f;
        up = (up - z * Vector3.Dot(up, z)).Unit();
        return Place.Of(Vector3.Cross(up, z), up, z, hand.Translation);
    }

    /// <summary>The position of a finger's bone in the mesh, relative to the wrist.</summary>
    public static Vector3 Rest(int finger, bool left) =>
        Joints.Side(
            finger switch
            {
                0 => _thumb,
                1 or 3 => Knuckles[0],
                _ => Knuckles[1],
            },
            left
        );

    /// <summary>The transform of a finger's bone relative to its parent.</summary>
    /// <param name="closed">The fingers, the index finger and the thumb.</param>
    internal static (Vector3 At, Quaternion Turn) Finger(int finger, bool left, ReadOnlySpan<float> closed)
    {
        if (finger == 0)
        {
            var along = Quaternion.Slerp(Quaternion.Identity, _thumbAlong, closed[2]);
            return (Rest(0, left), left ? new(along.X, -along.Y, -along.Z, along.W) : along);
        }
        var angle = (Modelled - closed[finger < 3 ? 1 : 0]) * (left ? -1 : 1) * Maths.DegToRad;
        return finger % 2 == 1
            ? (Rest(finger, left), Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle * Bend[0]))
            : (
                Rest(finger, left) - Rest(finger - 1, left),
                Quaternion.CreateFromAxisAngle(Vector3.UnitY, angle * (Bend[1] + Bend[2] * 0.6f))
            );
    }

    private static Vector3[] MakeKnuckles()
    {
        ReadOnlySpan<float> lengths = [0.041f, 0.029f, 0.022f];
        var joints = new Vector3[4];
        joints[0] = new(0.001f, 0, 0.090f);
        float angle = 0;
        for (int i = 0; i < 3; i++)
        {
            angle += Bend[i] * Modelled * Maths.DegToRad;
            joints[i + 1] = joints[i] + new Vector3(-MathF.Sin(angle), 0, MathF.Cos(angle)) * lengths[i];
        }
        return joints;
    }

    private static Quaternion Arc(Vector3 from, Vector3 to)
    {
        from = from.Unit();
        to = to.Unit();
        return Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + Vector3.Dot(from, to)));
    }
}
