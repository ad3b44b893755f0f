/*
 * Overrides parts of the pose that CharmController copies from the simulator. Initialize stores
 * the local rest pose, and each late frame puts back the position and the chosen angles, after the
 * frame's copy was made.
 */
namespace Korvanth.Vashmere.Items;

/// <summary>Keeps a part of the visible charm in its place, and prevents it from turning around some axes.</summary>
public sealed class JointCorrector : Component
{
    [Field]
    private bool _fixXAxisRotation;

    [Field]
    private bool _fixYAxisRotation;

    [Field]
    private bool _fixZAxisRotation;

    [Field]
    private bool _fixPosition = true;

    /// <summary>
    /// Both values are local to the parent and stay zero until Initialize is called.
    /// </summary>
    private Vector3 _restPosition;
    private Vector3 _restEulerAngles;

    public void Initialize() => (_restPosition, _restEulerAngles) = (Transform.LocalPosition, Transform.LocalEulerAngles);

    protected override void OnLateFrame()
    {
        if (_fixXAxisRotation || _fixYAxisRotation || _fixZAxisRotation)
        {
            var angles = Transform.LocalEulerAngles;
            // Fixed axes take the rest angle, the others keep the copied one. With only X fixed,
            // rest angles (10, 0, 0) and copied angles (40, 5, 20) give (10, 5, 20).
            Transform.LocalEulerAngles = new(
                _fixXAxisRotation ? _restEulerAngles.X : angles.X,
                _fixYAxisRotation ? _restEulerAngles.Y : angles.Y,
                _fixZAxisRotation ? _restEulerAngles.Z : angles.Z
            );
        }
        if (_fixPosition)
            Transform.LocalPosition = _restPosition;
    }
}
