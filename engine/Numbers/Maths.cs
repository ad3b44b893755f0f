/*
 * Collects stateless helpers for rotations, angles, interpolation and comparison. Angles are
 * turned into radians only at the calls that need them. Several helpers share the two Normalize
 * methods or Repeat, which define what happens with zero lengths and negative values. SmoothDamp
 * is meant for repeated calls: the caller keeps its velocity between them, and without a given
 * delta it reads Time.Delta.
 */
namespace Korvanth.Engine;

/// <summary>
/// Mathematics for a left-handed system: x right, y up, z forward. Lengths are in metres, angles in degrees. Positive yaw turns right,
/// positive pitch looks down.
/// </summary>
public static class Maths
{
    public const float DegToRad = MathF.PI / 180;
    public const float RadToDeg = 180 / MathF.PI;

    /// <summary>Rotates around z (roll), then x (pitch), then y (yaw).</summary>
    public static Quaternion Euler(Vector3 angles) =>
        Quaternion.CreateFromYawPitchRoll(angles.Y * DegToRad, angles.X * DegToRad, angles.Z * DegToRad);

    public static Quaternion Euler(float pitch, float yaw, float roll) => Euler(new(pitch, yaw, roll));

    /// <summary>Each from 0 to 360. The roll is 0 when looking straight up or down.</summary>
    public static Vector3 EulerAngles(Quaternion q)
    {
        // The angles are read from the rotated axes. Forward alone gives pitch and yaw, and the
        // heights of right and up give the roll.
        var forward = Vector3.Transform(Vector3.UnitZ, q);
        var right = Vector3.Transform(Vector3.UnitX, q);
        var level = MathF.Sqrt(forward.X * forward.X + forward.Z * forward.Z);
        var pitch = MathF.Atan2(-forward.Y, level);
        // Straight up or down, forward has no usable heading, so the yaw comes from the right
        // axis, which stays level without roll.
        if (level < 1e-4f)
            return new(Wrap(pitch), Wrap(MathF.Atan2(-right.Z, right.X)), 0);
        var up = Vector3.Transform(Vector3.UnitY, q);
        return new(Wrap(pitch), Wrap(MathF.Atan2(forward.X, forward.Z)), Wrap(MathF.Atan2(right.Y, up.Y)));

        static float Wrap(float radians)
        {
            var degrees = radians * RadToDeg;
            if (degrees < 0)
                degrees += 360;
            // Adding 360 to a tiny negative angle can round to exactly 360. This and values near 0
            // become 0, so that equal directions give equal angles.
            return degrees is >= 360 or > -1e-5f and < 1e-5f ? 0 : degrees;
        }
    }

    public static Quaternion AngleAxis(float angle, Vector3 axis) => Quaternion.CreateFromAxisAngle(Normalize(axis), angle * DegToRad);

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.UnitY);

    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        var z = Normalize(forward);
        if (z == Vector3.Zero)
            return Quaternion.Identity;
        // Zero if up is parallel to the view or has no length. Then another up is chosen: for a
        // steep view one along z, whose sign keeps the right side at +x both when looking up and
        // when looking down.
        var x = Vector3.Cross(up, z);
        if (x.LengthSquared() < 1e-10f)
            x = Vector3.Cross(MathF.Abs(z.Y) > 0.9f ? new(0, 0, -z.Y) : Vector3.UnitY, z);
        x = Vector3.Normalize(x);
        var y = Vector3.Cross(z, x);
        // The rows are the rotated x, y and z axes, as System.Numerics multiplies row vectors.
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>From 0 to 180. 0 for a zero vector.</summary>
    public static float Angle(Vector3 a, Vector3 b)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        // Rounding can push the cosine slightly beyond 1, for which Acos would return NaN.
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * RadToDeg;
    }

    public static float Angle(Quaternion a, Quaternion b)
    {
        // A quaternion and its negative are the same rotation, so the sign of the product is
        // dropped.
        var dot = MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1);
        // Acos is imprecise near 1, so angles below about 0.16 degrees count as 0.
        return dot > 1 - 1e-6f ? 0 : 2 * MathF.Acos(dot) * RadToDeg;
    }

    /// <summary>Rises smoothly from 0 at a to 1 at b.</summary>
    public static float Smooth(float a, float b, float x)
    {
        // The limits must differ. If a is above b, the result rises towards smaller x.
        x = Math.Clamp((x - a) / (b - a), 0, 1);
        return x * x * (3 - 2 * x);
    }

    public static float Lerp(float a, float b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);

    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => Vector3.Lerp(a, b, Math.Clamp(t, 0, 1));

    public static Quaternion Slerp(Quaternion a, Quaternion b, float t) => Quaternion.Slerp(a, b, Math.Clamp(t, 0, 1));

    /// <summary>Uses the shorter way. The result can be above 360, for example between 350 and 10.</summary>
    public static float LerpAngle(float a, float b, float t) => a + DeltaAngle(a, b) * Math.Clamp(t, 0, 1);

    /// <summary>The shorter way between two angles, from -180 to 180.</summary>
    public static float DeltaAngle(float from, float to)
    {
        // From 350 to 10, the difference of -340 becomes 20. From 10 to 350, 340 becomes -20.
        // Opposite directions give 180 either way.
        var delta = Repeat(to - from, 360);
        return delta > 180 ? delta - 360 : delta;
    }

    /// <summary>
    /// Rounding down also brings negative values into the range: -30 becomes 330 for a length of
    /// 360. The length must be positive, or Math.Clamp throws for a negative one. Through rounding,
    /// the result can equal the length.
    /// </summary>
    public static float Repeat(float value, float length) => Math.Clamp(value - MathF.Floor(value / length) * length, 0, length);

    /// <summary>A zero vector remains zero.</summary>
    public static Vector3 Normalize(Vector3 v)
    {
        var length = v.Length();
        return length > 1e-15f ? v / length : Vector3.Zero;
    }

    public static Quaternion Normalize(Quaternion q)
    {
        var squared = q.LengthSquared();
        if (squared < 1e-12f)
            return Quaternion.Identity;
        // A quaternion that is already close to unit length is returned unchanged.
        return MathF.Abs(squared - 1) < 1e-6f ? q : Quaternion.Normalize(q);
    }

    /// <summary>
    /// Returns 1 for 0, unlike Math.Sign.
    /// </summary>
    public static float Sign(float v) => v < 0 ? -1 : 1;

    /// <summary>
    /// Moves like a critically damped spring, without swinging around the target. Velocity is per
    /// second, and the caller must pass the same variable again each time. From 0 to 10 with a
    /// smoothTime of 1 and a delta of 0.1, the first call returns about 0.17 and leaves a velocity
    /// of about 3.28.
    /// </summary>
    public static float SmoothDamp(
        float current,
        float target,
        ref float velocity,
        float smoothTime,
        float maxSpeed = float.PositiveInfinity,
        float? delta = null
    )
    {
        var time = delta ?? Time.Delta;
        smoothTime = MathF.Max(0.0001f, smoothTime);
        var omega = 2 / smoothTime;
        var x = omega * time;
        // Approximates the exponential of -x, so that large time steps remain stable.
        var decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        var limit = maxSpeed * smoothTime;
        // Limits the speed by pulling the goal closer to the current value instead of cutting the
        // step.
        var change = Math.Clamp(current - target, -limit, limit);
        var goal = current - change;
        var step = (velocity + omega * change) * time;
        velocity = (velocity - omega * step) * decay;
        var result = goal + (change + step) * decay;
        // Both sides are equal when the result has passed the target, whether rising or falling.
        // It then stops there.
        if (target - current > 0 == result > target)
        {
            result = target;
            velocity = 0;
        }
        return result;
    }

    /// <summary>
    /// The tolerance grows with the larger value. Near 1000 it is 0.001, but 0 and 1e-7 count as
    /// different.
    /// </summary>
    public static bool Approximately(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon * 8);

    /// <summary>
    /// The lengths of the first three rows. Mirroring is lost, because lengths are not negative.
    /// </summary>
    internal static Vector3 ScaleOf(in Matrix4x4 m) =>
        new(
            new Vector3(m.M11, m.M12, m.M13).Length(),
            new Vector3(m.M21, m.M22, m.M23).Length(),
            new Vector3(m.M31, m.M32, m.M33).Length()
        );

    internal static Vector3 Max(Vector3 v, float least) => Vector3.Max(v, new(least));
}
