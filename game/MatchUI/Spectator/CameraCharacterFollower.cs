/*
 * Turns mouse, keyboard or touch look input into a camera pose behind Target. SetTarget starts the
 * component, which stays disabled until then. On each frame OnFrame first applies the input
 * through Turn, then places the camera behind a point above the target, using the new rotation.
 */
using Korvanth.Vashmere.Controls;

namespace Korvanth.Vashmere.Cameras;

/// <summary>A camera behind a player. The mouse moves it around them, and walls push it closer.</summary>
public sealed class CameraCharacterFollower : Component
{
    public const float HeightOffset = 1.5f;
    public const float MaxDistancing = 3;
    public const float RotationSensitivity = 1;

    private const float SteepestPitch = 60;
    private const float WallDistance = 0.3f;

    public Transform? Target { get; private set; }

    protected override void OnCreated() => Enabled = false;

    public void SetTarget(Transform target)
    {
        Target = target;
        // Takes only the target's yaw, so the view starts level however the target is tilted.
        Transform.Rotation = Maths.Euler(0, target.EulerAngles.Y, 0);
        Enabled = true;
    }

    protected override void OnFrame()
    {
        if (Target == null)
            return;
        Turn(LookInput() * RotationSensitivity);
        var pivot = Target.Position + new Vector3(0, HeightOffset, 0);
        // Read after Turn, since the position depends on the new direction.
        var ahead = Transform.Forward;
        // With a wall 2 units behind the pivot, the camera stands 1.7 behind it; without one, 3.
        Transform.Position = Physics.RayCast(pivot, -ahead, out var wall, MaxDistancing, Layers.DefaultLayerMask)
            ? wall.Point + ahead * WallDistance
            : pivot - ahead * MaxDistancing;
    }

    private static Vector2 LookInput()
    {
        var controls = PlayerControls.Instance;
        if (controls == null)
            return Vector2.Zero;
        return (Device.HasTouch ? controls.TouchInput : controls.ReadKeyboard()).Look;
    }

    /// <param name="look">Pitch (up is positive) and yaw.</param>
    internal void Turn(Vector2 look)
    {
        var now = Transform.EulerAngles;
        // An upward pitch of 10 can be reported as 350. With 5 of input, 5 - 350 = -345 wraps to
        // 15, which the clamp then limits to ±60.
        var up = Math.Clamp(Wrap(look.X - now.X), -SteepestPitch, SteepestPitch);
        Transform.Rotation = Maths.Euler(-up, Wrap(look.Y + now.Y), 0);
    }

    private static float Wrap(float angle) => angle < -180 ? angle + 360 : angle;
}
