using System.Runtime.InteropServices;

namespace Korvanth.Engine.Animation;

/// <summary>
/// One way of going: the numbers of a step at one speed. What is mixed are these numbers, not finished poses, and the step is
/// made afterwards: the standing foot then moves exactly against the ground at any speed, in any direction.
/// </summary>
public struct Gait
{
    private const int Numbers = 13;

    /// <summary>Metres per second.</summary>
    public float Speed;

    /// <summary>Metres per two steps.</summary>
    public float Stride;

    /// <summary>Share of the cycle for which a foot stands.</summary>
    public float Ground;

    /// <summary>Of the swinging foot.</summary>
    public float Lift;

    /// <summary>Hips below standing height.</summary>
    public float Sink;

    /// <summary>Up and down of the hips; above 0 highest over the standing foot (walk), below 0 lowest (run).</summary>
    public float Bounce;

    /// <summary>Of the hips towards the standing foot.</summary>
    public float Sway;

    /// <summary>Degrees into the direction of travel.</summary>
    public float Lean;

    /// <summary>Degrees by which the hips turn with each step.</summary>
    public float Turn;

    /// <summary>Degrees by which the heel rises before the foot leaves.</summary>
    public float Heel;

    /// <summary>Between the feet.</summary>
    public float Width;

    /// <summary>How far the left foot stands ahead of the right one.</summary>
    public float Stagger;

    /// <summary>Of the weapon.</summary>
    public float Shake;

    public bool Crouched;

    internal static Gait Mix(in Gait a, in Gait b, float share)
    {
        Gait mixed = default;
        var x = MemoryMarshal.CreateReadOnlySpan(in a.Speed, Numbers);
        var y = MemoryMarshal.CreateReadOnlySpan(in b.Speed, Numbers);
        var z = MemoryMarshal.CreateSpan(ref mixed.Speed, Numbers);
        for (int i = 0; i < Numbers; i++)
            z[i] = x[i] + (y[i] - x[i]) * share;
        return mixed;
    }
}
