/*
 * Feeds a FootstepCycle frame by frame and collects the steps it plays as L and R. FollowSpeed
 * derives the rhythm from the speed alone, FollowLegs from the phase of the leg animation.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class FootstepTests
{
    private const float Frame = 1 / 60f;

    private static readonly FootstepTraceParameters _walk = new()
    {
        TracingStartMinSpeed = 0.5f,
        FootstepPlayMinSpeed = 2.6f,
        DeadzoneDuration = 0.08f,
        FootstepCycleCorrectorSpeed = 2,
        FootstepCycleSpeedCurve = Curve.Lines((0, 1.5)),
    };

    private readonly List<char> _heard = [];
    private readonly FootstepCycle _steps;

    public FootstepTests() => _steps = new(() => _walk, () => _heard.Add('L'), () => _heard.Add('R'));

    /// <summary>
    /// Speed 4 is above FootstepPlayMinSpeed; 2 is only enough for tracing, and 0.2 is below both
    /// limits.
    /// </summary>
    [Theory]
    [InlineData(4, "RLRL")]
    [InlineData(2, "")]
    [InlineData(0.2f, "")]
    public void Footsteps_are_heard_only_when_the_player_is_fast(float speed, string heard)
    {
        for (var i = 0; i < 125; i++)
            _steps.FollowSpeed(speed, Curve.One, i * Frame, Frame);
        Assert.Equal(heard, string.Concat(_heard));
        _steps.FollowSpeed(0, Curve.One, 3, Frame);
        Assert.False(_steps.IsCounting);
    }

    [Fact]
    public void Footsteps_are_heard_when_the_foot_touches_the_ground()
    {
        for (var i = 0; i < 300; i++)
        {
            // The legs start at 0.3 of a cycle, out of step with the counter, so the first 60
            // frames are left out of the check while it catches up.
            var legs = (0.3f + i * Frame * 1.7f) % 1;
            var before = _heard.Count;
            _steps.FollowLegs(4, legs, i * Frame, Frame);
            // Left belongs to phase 0 and right to 0.5. The difference is taken as an angle, so a
            // phase of 0.98 is 0.02 away from 0.
            if (i > 60 && _heard.Count > before)
                Assert.InRange(Math.Abs(Maths.DeltaAngle(legs * 360, _heard[^1] == 'L' ? 0 : 180)) / 360, 0, 0.07f);
        }
        // Five seconds at 1.7 cycles are 8.5 cycles, or about 17 steps.
        Assert.InRange(_heard.Count, 14, 18);
    }
}
