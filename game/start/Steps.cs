/*
 * Turns a walker's movement into jump, landing and step sounds that fit the ground. The owner
 * calls Go once after each move, with the distance really covered and the vertical speed from
 * before it is set to zero.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Start;

/// <summary>How somebody's feet sound on what he walks on.</summary>
internal sealed class Steps(Transform walker)
{
    private const float Stride = 1.25f;

    /// <summary>Slower than this one goes quietly.</summary>
    private const float LeastSpeed = 3;

    private float _sinceLast;

    public void Go(Vector3 moved, bool wasGrounded, bool isGrounded, float fall)
    {
        // Rising tells a jump from walking over an edge. A landing needs more than 3 of downward
        // speed, which the walker's gravity of 16 reaches after about 0.28 m.
        if (wasGrounded && !isGrounded && fall > 0)
            Play("Jump");
        if (!wasGrounded && isGrounded && fall < -3)
            Play("Land");
        var way = (moved with { Y = 0 }).Length();
        if (!isGrounded || way < LeastSpeed * Time.Delta)
            return;
        // Only loud movement counts towards a stride. Crouching at 2.3 or slowed to 2.5 adds
        // nothing.
        _sinceLast += way;
        if (_sinceLast < Stride)
            return;
        _sinceLast = 0;
        Play("Step");
    }

    private void Play(string sound)
    {
        var step = Audio.Create("event:/World/Steps/Ct/" + sound);
        step.Set("surface_type", Ground());
        step.Start();
        step.Release();
    }

    private int Ground()
    {
        // The ray starts above the feet, so it does not begin inside the floor, and reaches 0.7
        // below them.
        var from = walker.Position + new Vector3(0, 0.3f, 0);
        if (!Physics.RayCast(from, -Vector3.UnitY, out var hit, 1, Physics.Mask("Default"), triggers: false))
            return 0;
        // Takes what follows the first slash. Without one, IndexOf gives -1 and the whole tag is
        // read.
        var tag = hit.Collider.SceneObject.Tag;
        _ = Enum.TryParse<SurfaceType>(tag[(tag.IndexOf('/') + 1)..], out var surface);
        return SurfaceSoundGroup.ToSoundGroup(surface);
    }
}
