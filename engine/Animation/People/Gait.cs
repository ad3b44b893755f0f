using System.Runtime.InteropServices;

namespace Korvanth.Engine.Animation;

/// <summary>
/// The parameters of walking at one speed. Blending uses these numbers instead of finished poses, so that the supporting foot never slides,
/// at any speed and in any direction.
/// </summary>
public struct Gait
{
    private const int Numbers = 13;

    /// <summary>In metres per second.</summary>
    public float Speed;

    /// <summary>Metres per cycle of two steps.</summary>
    public float Stride;

    /// <summary>The share of the cycle during which a foot is on the ground.</summary>
    public float Ground;

    /// <summary>The height of the moving foot.</summary>
    public float Lift;

    /// <summary>How far the hips are below their standing height.</summary>
    public float Sink;

    /// <summary>
    /// The vertical movement of the hips. Positive if they are highest over the supporting foot (walking), negative if lowest (running).
    /// </summary>
    public float Bounce;

    /// <summary>The movement of the hips towards the supporting foot.</summary>
    public float Sway;

    /// <summary>Degrees in the direction of movement.</summary>
    public float Lean;

    /// <summary>The rotation of the hips with each step, in degrees.</summary>
    public float Turn;

    /// <summary>The angle of the heel before the foot leaves the ground, in degrees.</summary>
    public float Heel;

    /// <summary>The distance between the feet.</summary>
    public float Width;

    /// <summary>How far the left foot is in front of the right one.</summary>
    public float Stagger;

    /// <summary>The movement of the weapon.</summary>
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
