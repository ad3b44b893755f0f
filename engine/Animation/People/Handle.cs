using System.Runtime.InteropServices;

namespace Korvanth.Engine.Animation;

/// <summary>
/// The indices of all handles in a person's pose. Rotations are yaw, pitch and roll in degrees, where positive pitch looks down. Lengths
/// are in metres. The first part contains the body, the rest the weapon and the arms.
/// </summary>
public static class Handle
{
    // Body: relative to standing upright. The feet are positions on the ground.
    public const int Hips = 0; // x y z yaw pitch roll
    public const int Chest = 6; // yaw pitch roll
    public const int Head = 9; // yaw pitch roll
    public const int FootL = 12; // x y z yaw toe; the place of the ball of the foot; toe above 0 lifts the heel
    public const int FootR = 17;
    public const int Knees = 22; // how far the knees point outwards, left and right
    public const int Bob = 24; // x y z yaw pitch roll: how the body shakes what it carries
    public const int BodyCount = 32;

    // Weapon: relative to the neck, or in first-person view to the eye.
    public const int Weapon = 32; // x y z yaw pitch roll
    public const int Ride = 38; // 0: the weapon keeps pointing where its owner looks, 1: it turns with the chest
    public const int Left = 39; // x y z yaw pitch roll: hand against its place
    public const int Right = 45;
    public const int LeftOn = 51; // shares of Grip, Magazine, Bolt, Pouch, Free
    public const int RightOn = 56; // shares of Grip, Bolt, Free
    public const int Magazine = 59; // x y z pitch, against its seat
    public const int Bolt = 63; // metres back, degrees turned
    public const int Shown = 65; // magazine, or whatever the hand fetches: 1 all, 0 none, below 0 the weapon too has left
    public const int Camera = 68; // yaw pitch roll
    public const int Twist = 71; // what the weapon asks of chest and head: yaw pitch roll each
    public const int Rest = 77; // x y z: where the left hand waits when the weapon needs only one
    public const int Stoop = 80; // how far the weapon's move takes the hips down and forward
    public const int LeftHand = 82; // how far fingers, first finger and thumb are closed
    public const int RightHand = 85;

    /// <summary>A multiple of the widest SIMD vector.</summary>
    public const int Count = 88;

    public static void Add(Span<float> to, ReadOnlySpan<float> what, float share = 1)
    {
        var a = MemoryMarshal.Cast<float, Vector<float>>(to);
        var b = MemoryMarshal.Cast<float, Vector<float>>(what);
        for (int i = 0; i < a.Length; i++)
            a[i] += b[i] * share;
    }

    public static void Blend(Span<float> to, ReadOnlySpan<float> other, float share)
    {
        var a = MemoryMarshal.Cast<float, Vector<float>>(to);
        var b = MemoryMarshal.Cast<float, Vector<float>>(other);
        for (int i = 0; i < a.Length; i++)
            a[i] += (b[i] - a[i]) * share;
    }
}
