/*
 * Plays the town's ambience for as long as the component lives, and steps, jumps and landings from
 * the movement of the capsule beside it. It reads the capsule only after the frame's movement and
 * compares it with what it remembered from the frame before. Play asks what surface lies below for
 * each sound.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Start;

/// <summary>What one hears on a walk: the town, and one's own steps on what lies under them.</summary>
[Needs(typeof(CharacterCapsule))]
public sealed class WalkerSounds : Component
{
    [Field]
    private string _town = "event:/Ambience/Town";

    [Field]
    private string _step = "event:/World/Steps/Ct/Step";

    [Field]
    private string _jump = "event:/World/Steps/Ct/Jump";

    [Field]
    private string _land = "event:/World/Steps/Ct/Land";

    /// <summary>Metres between two steps, and the speed below which a foot is set down without a sound.</summary>
    [Field]
    private float _stride = 1.65f;

    [Field]
    private float _quiet = 2.6f;

    private CharacterCapsule _body = null!;
    private AudioInstance? _air;
    private bool _wasGrounded = true;
    /// <summary>
    /// Distance since the last step, whether that one was heard or not.
    /// </summary>
    private float _walked;
    private float _fallSpeed;

    protected override void OnCreated()
    {
        _body = GetComponent<CharacterCapsule>()!;
        Audio.LoadBank("World");
        _air = Audio.Create(_town);
        _air.Set("wind", 0.4f);
        _air.Start();
    }

    protected override void OnDestroyed()
    {
        // The parameter tells the ambience to end; it has to be set before the instance is
        // released.
        _air?.Set("exit", 1);
        _air?.Release();
    }

    protected override void OnLateFrame()
    {
        var velocity = _body.Velocity;
        if (_body.IsGrounded)
        {
            // Uses the greatest speed of the fall, kept from the frames in the air, since on
            // landing the velocity may already be gone.
            if (!_wasGrounded && _fallSpeed > 2.5f)
                Play(_land);
            var speed = (velocity with { Y = 0 }).Length();
            _walked += speed * Time.Delta;
            // Standing still leaves 0.6 of a stride, so with 1.65 the first step comes after 0.66
            // and not after a whole stride.
            if (speed < 0.3f)
                _walked = _stride * 0.6f;
            else if (_walked > _stride)
            {
                // Keeps what goes beyond the stride: 1.70 leaves 0.05, so the rhythm does not
                // depend on the frame rate. A slow step uses up its stride too, but without a
                // sound.
                _walked -= _stride;
                if (speed > _quiet)
                    Play(_step);
            }
        }
        else if (_wasGrounded && velocity.Y > 2)
            Play(_jump);
        // Both are for the next frame and must be renewed after the comparisons above.
        _fallSpeed = _body.IsGrounded ? 0 : Math.Max(_fallSpeed, -velocity.Y);
        _wasGrounded = _body.IsGrounded;
    }

    private void Play(string path)
    {
        var sound = Audio.Create(path);
        sound.Set("surface_type", SurfaceSoundGroup.ToSoundGroup(SurfaceBelow()));
        sound.Start();
        sound.Release();
    }

    /// <summary>
    /// Gives Unknown when nothing lies within 0.7 below the feet or the tag names no surface. The
    /// name is what follows the first slash, or the whole tag without one.
    /// </summary>
    private SurfaceType SurfaceBelow()
    {
        var ground = Physics.Mask("Default");
        if (!Physics.RayCast(Transform.Position + Vector3.UnitY * 0.3f, -Vector3.UnitY, out var hit, 1, ground, triggers: false))
            return SurfaceType.Unknown;
        var tag = hit.Collider.SceneObject.Tag;
        return Enum.TryParse<SurfaceType>(tag[(tag.IndexOf('/') + 1)..], out var surface) ? surface : SurfaceType.Unknown;
    }
}
