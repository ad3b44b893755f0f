using static Korvanth.Engine.Animation.Handle;

namespace Korvanth.Engine.Animation;

/// <summary>The walking styles of people: one row for each speed, for standing and crouching, and the direction of the hips.</summary>
public sealed class Gaits : DataAsset, IAfterLoad
{
    /// <summary>The yaw of the hips for each direction of movement, clockwise from forwards.</summary>
    public Numbers HipsByDirection = new(new float[8]);

    [Items]
    private Gait[] _gaits = [];

    private Gait[] _standing = [];
    private Gait[] _crouched = [];

    public void AfterLoad()
    {
        if (HipsByDirection.Values.Length != 8)
            throw new FormatException($"HipsByDirection needs 8 angles, not {HipsByDirection.Values.Length}");
        _standing = [.. _gaits.Where(g => !g.Crouched).OrderBy(g => g.Speed)];
        _crouched = [.. _gaits.Where(g => g.Crouched).OrderBy(g => g.Speed)];
        if (_standing.Length == 0 || _crouched.Length == 0)
            throw new FormatException("gaits are needed for standing and for crouched people");
    }

    private static Gait At(Gait[] gaits, float speed)
    {
        for (int i = 1; i < gaits.Length; i++)
            if (speed < gaits[i].Speed)
                return Gait.Mix(gaits[i - 1], gaits[i], (speed - gaits[i - 1].Speed) / (gaits[i].Speed - gaits[i - 1].Speed));
        return gaits[^1];
    }

    private Gait At(float speed, float upright) => Gait.Mix(At(_crouched, speed), At(_standing, speed), upright);

    private float HipYaw(float direction)
    {
        var part = (direction / 45 + 16) % 8;
        var i = (int)part;
        part -= i;
        return Maths.Lerp(HipsByDirection.Values[i % 8], HipsByDirection.Values[(i + 1) % 8], part * part * (3 - 2 * part));
    }

    /// <summary>Cycles per second. Only at this rate the feet do not slide.</summary>
    /// <param name="velocity">Metres per second to the right and forwards.</param>
    /// <param name="upright">1 for standing, 0 for crouching.</param>
    public float Rate(Vector2 velocity, float upright) => velocity.Length() / (At(velocity.Length(), upright).Stride * Reach(velocity));

    /// <summary>Sideways and backwards steps are shorter and faster.</summary>
    private float Reach(Vector2 velocity)
    {
        var travel = MathF.Atan2(velocity.X, velocity.Y) * Maths.RadToDeg;
        var ahead = MathF.Cos((travel - HipYaw(travel)) * Maths.DegToRad);
        return Maths.Lerp(0.74f, ahead > 0 ? 1 : 0.82f, ahead * ahead);
    }

    /// <summary>Writes the body's part of a pose.</summary>
    /// <param name="phase">The left foot lands at 0, the right one at 0.5.</param>
    public void Pose(Vector2 velocity, float upright, float phase, Span<float> p)
    {
        phase -= MathF.Floor(phase);
        var speed = velocity.Length();
        var gait = At(speed, upright);
        float go = Maths.Smooth(0, 0.6f, speed),
            still = 1 - go,
            travel = speed > 0.01f ? MathF.Atan2(velocity.X, velocity.Y) : 0,
            hip = Maths.Lerp(20 - 4 * upright, HipYaw(travel * Maths.RadToDeg), go),
            ahead = MathF.Cos(travel - hip * Maths.DegToRad) * go,
            stride = speed > 0.01f ? gait.Stride * Reach(velocity) : 0;
        var way = new Vector2(MathF.Sin(travel), MathF.Cos(travel));
        var side = new Vector2(MathF.Cos(hip * Maths.DegToRad), -MathF.Sin(hip * Maths.DegToRad));
        for (int s = 0; s < 2; s++)
        {
            int foot = s == 0 ? FootL : FootR,
                sign = s == 0 ? -1 : 1;
            var (x, lift, toe) = Step(gait, (phase + s * 0.5f) % 1, ahead);
            var at =
                side * (sign * gait.Width * 0.5f)
                + way * (x * stride)
                + new Vector2(0, -sign * gait.Stagger * 0.5f * still + Maths.Lerp(0.095f, 0.060f, go));
            p[foot] = at.X;
            p[foot + 1] = lift * go;
            p[foot + 2] = at.Y;
            p[foot + 3] = hip * Maths.Lerp(0.5f, 0.9f, go) + sign * Maths.Lerp(14, 5, go);
            p[foot + 4] = toe * go + (s == 1 ? 30 * (1 - upright) * still : 0);
        }
        Trunk(gait, phase * MathF.Tau, go, way * gait.Lean * go, hip, ahead, upright, p);
    }

    /// <summary>The position of a foot in its cycle: how far forwards as a share of the stride, its height and its angle.</summary>
    private static (float X, float Lift, float Toe) Step(in Gait gait, float phase, float ahead)
    {
        // Forwards the heel lands first and the toes leave last. Backwards it is the opposite.
        float strike = Maths.Lerp(9, -13, ahead * 0.5f + 0.5f),
            off = Maths.Lerp(4, gait.Heel, ahead * 0.5f + 0.5f);
        if (phase < gait.Ground)
        {
            var stood = phase / gait.Ground;
            return (
                gait.Ground * (0.5f - stood),
                0,
                strike * (1 - Maths.Smooth(0, 0.16f, stood)) + off * Maths.Smooth(0.50f, 1.05f, stood)
            );
        }
        float u = (phase - gait.Ground) / (1 - gait.Ground),
            far = gait.Ground * 0.5f,
            speed = -(1 - gait.Ground) * 0.9f,
            u2 = u * u,
            u3 = u2 * u;
        return (
            (2 * u3 - 3 * u2 + 1) * -far + (u3 - 2 * u2 + u) * speed + (3 * u2 - 2 * u3) * far + (u3 - u2) * speed * 0.7f,
            gait.Lift * MathF.Pow(4 * u * (1 - u), 0.85f) * (1 + 0.45f * (1 - 2 * u) * ahead),
            Maths.Lerp(off * (1 + 0.5f * MathF.Sin(u * MathF.PI)), strike, Maths.Smooth(0.15f, 0.95f, u))
        );
    }

    /// <summary>The body moves up and down with each step, and everything above the hips compensates.</summary>
    private static void Trunk(in Gait gait, float angle, float go, Vector2 lean, float hip, float ahead, float upright, Span<float> p)
    {
        float still = 1 - go,
            stood = gait.Ground * MathF.Tau,
            bounce = MathF.Cos(2 * angle - stood),
            sway = MathF.Sin(angle - stood * 0.5f + MathF.PI * 0.5f),
            turn = MathF.Cos(angle),
            shake = gait.Shake * go;
        p[Hips] = -sway * gait.Sway * go * MathF.Cos(hip * Maths.DegToRad);
        p[Hips + 1] = -gait.Sink + gait.Bounce * bounce * go;
        p[Hips + 2] = -0.02f * still + lean.Y * -0.0018f;
        p[Hips + 3] = hip + turn * gait.Turn * ahead;
        p[Hips + 4] = lean.Y * 0.5f + 10 * (1 - upright);
        p[Hips + 5] = -lean.X * 0.4f - sway * 3.2f * go;
        p[Chest] = -turn * gait.Turn * 0.55f * ahead;
        p[Chest + 1] = lean.Y + 14 * (1 - upright) + bounce * 1.3f * go;
        p[Chest + 2] = -lean.X * 0.7f + sway * 1.5f * go;
        p[Head] = 0;
        p[Head + 1] = -bounce * 0.8f * go;
        p[Head + 2] = -lean.X * 0.25f;
        p[Knees] = 4 + 14 * (1 - upright) * still;
        p[Knees + 1] = 4 + 10 * (1 - upright) * still;
        p[Bob] = -sway * 0.012f * shake;
        p[Bob + 1] = -MathF.Cos(2 * angle - stood - 0.7f) * 0.014f * shake;
        p[Bob + 2] = 0;
        p[Bob + 3] = sway * 1.6f * shake;
        p[Bob + 4] = MathF.Cos(2 * angle - stood - 1.3f) * 1.2f * shake;
        p[Bob + 5] = -sway * 2.2f * shake;
    }
}
