using static Korvanth.Engine.Animation.Handle;

namespace Korvanth.Engine.Animation;

/// <summary>
/// Keeps the feet of a standing person in place. A foot stays where it has landed until the gait lifts it. Stopping, turning and crouching
/// need no clips: a foot that is too far from its position makes a step, one foot at a time.
/// </summary>
internal sealed class Feet
{
    private struct Foot
    {
        public Vector2 At; // in the world
        public float Yaw;

        /// <summary>From 0 to 1 during its own step, otherwise 1.</summary>
        public float Step;
        public Vector2 From;
        public float FromYaw;
        public readonly bool Stands => Step >= 1;
    }

    private readonly Foot[] _feet = [new() { Step = 1 }, new() { Step = 1 }];
    private bool _isKnown;
    private Vector2 _lastPlace;

    /// <summary>Forgets the positions of the feet: in the air, after a spawn, a teleport or a long pause.</summary>
    public void Release() => _isKnown = false;

    /// <param name="place">The position of the body in the world, x and z.</param>
    public void Stand(Span<float> p, Vector2 place, float yaw, float speed, float seconds)
    {
        float still = 1 - Maths.Smooth(0.2f, 1.2f, speed),
            stepTime = Maths.Lerp(0.16f, 0.24f, still),
            patience = Maths.Lerp(0.34f, 0.07f, still);
        if (!_isKnown)
            _lastPlace = place;
        Span<float> off = stackalloc float[2];
        for (int i = 0; i < 2; i++)
        {
            var h = i == 0 ? FootL : FootR;
            if (_isKnown)
                off[i] =
                    Vector2.Distance(_feet[i].At, place + Turn(new(p[h], p[h + 2]), yaw))
                    + MathF.Max(0, MathF.Abs(Wrap(_feet[i].Yaw - yaw - p[h + 3])) - 20) * 0.01f;
        }
        for (int i = 0; i < 2; i++)
        {
            var h = i == 0 ? FootL : FootR;
            ref var foot = ref _feet[i];
            var want = place + Turn(new(p[h], p[h + 2]), yaw);
            var wantYaw = yaw + p[h + 3];
            if (!_isKnown)
                foot = new()
                {
                    At = want,
                    Yaw = wantYaw,
                    Step = 1,
                };
            if (!foot.Stands)
            {
                foot.Step = MathF.Min(1, foot.Step + seconds / stepTime);
                float done = foot.Step * foot.Step * (3 - 2 * foot.Step),
                    arc = MathF.Sin(foot.Step * MathF.PI);
                foot.At = Vector2.Lerp(foot.From, want, done);
                foot.Yaw = foot.FromYaw + Wrap(wantYaw - foot.FromYaw) * done;
                p[h + 1] = MathF.Max(p[h + 1], arc * (0.035f + 0.10f * MathF.Min(1, Vector2.Distance(foot.From, want))));
                p[h + 4] += arc * 16;
            }
            else if (p[h + 1] > 0.003f)
            {
                // The gait moves the foot. The remaining offset fades out during the step.
                var left = MathF.Exp(-seconds * 13);
                foot.At = want + (foot.At + (place - _lastPlace) - want) * left;
                foot.Yaw = wantYaw + Wrap(foot.Yaw - wantYaw) * left;
            }
            else if (off[i] > patience && _feet[1 - i].Stands && (off[i] >= off[1 - i] || p[(i == 0 ? FootR : FootL) + 1] > 0.003f))
            {
                foot.Step = 0;
                foot.From = foot.At;
                foot.FromYaw = foot.Yaw;
            }
            var own = Turn(foot.At - place, -yaw);
            (p[h], p[h + 2], p[h + 3]) = (own.X, own.Y, Wrap(foot.Yaw - yaw));
        }
        _isKnown = true;
        _lastPlace = place;
        // The hips move over the supporting foot.
        p[Hips] += ((_feet[0].Stands ? 0 : 1) - (_feet[1].Stands ? 0 : 1)) * 0.02f * still;
    }

    private static Vector2 Turn(Vector2 v, float yaw)
    {
        var (sin, cos) = MathF.SinCos(yaw * Maths.DegToRad);
        return new(v.X * cos + v.Y * sin, v.Y * cos - v.X * sin);
    }

    private static float Wrap(float angle) => angle - 360 * MathF.Round(angle / 360);
}
