/*
 * Moves a capsule with an eye on it through a level in first person. Enter places it, and
 * TakeWeapon adds the hands once they are wanted. Each frame then handles Escape, the view, the
 * hands and the body's height, and last Move, which shifts the capsule and places the eye. While
 * IsResting is set, the keys do nothing for the walker, but gravity and braking go on.
 */
namespace Korvanth.Vashmere.Start;

/// <summary>Somebody who looks about with the mouse, walks, crouches and jumps, and whom nobody else sees.</summary>
public sealed class Walker : Component
{
    private const float Gravity = 16;
    /// <summary>
    /// Against this gravity it lifts him 6.2² / (2 · 16), about 1.2.
    /// </summary>
    private const float JumpSpeed = 6.2f;
    private const float TurnPerAxis = 2.2f;
    private static readonly (float Height, float Eye, float Speed) _standing = (1.84f, 1.62f, 5);
    private static readonly (float Height, float Eye, float Speed) _crouching = (1.2f, 1.02f, 2.3f);

    private CharacterCapsule _body = null!;
    private OwnHands? _hands;
    private Steps _steps = null!;
    private PauseMenu? _menu;
    private Transform _eye = null!;
    /// <summary>
    /// Horizontal velocity in the world; _fall is the vertical one, positive upwards.
    /// </summary>
    private Vector3 _pace;
    private float _fall;
    private float _yaw;
    private float _pitch;
    private float _eyeHeight = _standing.Eye;
    private float _eyeSpeed;

    /// <summary>What the eye still has to make up after a step, so that the view does not jump.</summary>
    private float _lag;
    private float _lagSpeed;

    public float MouseSpeed { get; set; } = 1;

    /// <summary>Hands the keys to a menu.</summary>
    public bool IsResting
    {
        get;
        set
        {
            field = value;
            Input.PointerCaptured = !value;
        }
    }

    public static Walker Enter(Matrix4x4 at)
    {
        var o = new SceneObject("Walker") { Layer = Physics.Layer("Player") };
        o.Transform.Position = at.Translation + new Vector3(0, 0.02f, 0);
        var walker = o.AddComponent<Walker>();
        // The third row is the direction in which the place looks: (1, 0, 0) gives 90 degrees. Its
        // tilt is not taken over.
        walker._yaw = MathF.Atan2(at.M31, at.M33) * Maths.RadToDeg;
        return walker;
    }

    protected override void OnCreated()
    {
        _body = AddComponent<CharacterCapsule>();
        var eye = new SceneObject("Eye") { Tag = "MainCamera" };
        _eye = eye.Transform;
        _eye.SetParent(Transform, false);
        var camera = eye.AddComponent<Camera>();
        camera.FieldOfView = 58;
        // The hands have a camera of their own for this layer; without this line they would be
        // drawn twice.
        camera.Mask &= ~(1 << Physics.Layer("Fps"));
        _steps = new Steps(Transform);
        IsResting = false;
    }

    protected override void OnStarted() => PlaceEye();

    public void TakeWeapon() => _hands = OwnHands.Enter(_eye);

    protected override void OnFrame()
    {
        if (Input.KeyDown(Key.Escape))
        {
            Input.Use(Key.Escape);
            if (_menu == null)
                _menu = PauseMenu.For(this);
            _menu.SetVisible(!IsResting);
        }
        if (!IsResting)
            Look();
        if (_hands != null)
            _hands.Act(!IsResting);
        // Without head room he stays low even after the key is let go or a menu opens. The height
        // is either 1.2 or 1.84 once set, so less than 1.8 means crouching.
        var isLow = !IsResting && (Input.KeyHeld(Key.LeftControl) || Input.KeyHeld(Key.C)) || _body.Height < 1.8f && !HasHeadRoom;
        // The centre at half the height keeps the feet in place. The capsule changes at once, and
        // only the eye glides.
        var (height, eye, speed) = isLow ? _crouching : _standing;
        (_body.Height, _body.Center) = (height, new(0, height / 2, 0));
        _eyeHeight = Maths.SmoothDamp(_eyeHeight, eye, ref _eyeSpeed, 0.07f);
        Move(speed * (Input.KeyHeld(Key.LeftShift) ? 0.5f : 1));
    }

    /// <summary>
    /// Tests a sphere from 1.17 to 1.83 above the feet, about the space that standing up would add.
    /// </summary>
    private bool HasHeadRoom =>
        Physics.OverlapSphere(Transform.Position + new Vector3(0, _standing.Height - 0.34f, 0), 0.33f, Physics.Mask("Default")).Length == 0;

    private void Look()
    {
        _yaw += Input.Axis("Mouse X") * TurnPerAxis * MouseSpeed;
        // Stops short of straight up and down, so that the view cannot tip over.
        _pitch = Math.Clamp(_pitch - Input.Axis("Mouse Y") * TurnPerAxis * MouseSpeed, -88, 88);
    }

    private void Move(float speed)
    {
        var wish = IsResting ? Vector3.Zero : new Vector3(Input.Axis("Horizontal"), 0, Input.Axis("Vertical"));
        // Turned by the yaw alone, so looking up or down does not slow the walk. Normalizing keeps
        // diagonals from being faster.
        wish = Vector3.Transform(Maths.Normalize(wish) * speed, Maths.Euler(0, _yaw, 0));
        var change = wish - _pace;
        // Limits the change of velocity per second, and lower in the air, so a jump can hardly be
        // steered. On the ground at 60 frames a second it is 0.75 a frame: seven frames from
        // standing to 5.
        var most = (_body.IsGrounded ? 45 : 9) * Time.Delta;
        _pace += change.Length() > most ? Maths.Normalize(change) * most : change;

        if (_body.IsGrounded)
            _fall = !IsResting && Input.KeyDown(Key.Space) ? JumpSpeed : MathF.Min(0, _fall);
        // The mean of both speeds: so one jumps equally high at every frame rate.
        var sinking = Gravity * Time.Delta;
        var (before, wasGrounded) = (Transform.Position, _body.IsGrounded);
        _body.Move((_pace with { Y = _fall - sinking / 2 }) * Time.Delta);
        _fall -= sinking;
        // The way really made, after collisions. Rising at 6 should give 0.1 in a sixtieth of a
        // second; less than 0.05 counts as a ceiling and ends the rise.
        var moved = Transform.Position - before;
        // Has to come before _fall is set to zero below, because a landing is judged by it.
        _steps.Go(moved, wasGrounded, _body.IsGrounded, _fall);
        // What stopped him takes the speed.
        if (_body.IsGrounded || _fall > 0 && moved.Y < _fall * Time.Delta * 0.5f)
            _fall = 0;
        // A stair of 0.2 lowers the lag by 0.2, so the eye stays where it was and then catches up.
        // Jumps and falls are left out and move the eye directly.
        if (wasGrounded && _body.IsGrounded)
            _lag -= moved.Y;
        _lag = Math.Clamp(Maths.SmoothDamp(_lag, 0, ref _lagSpeed, 0.06f), -0.3f, 0.3f);
        PlaceEye();
    }

    private void PlaceEye() => _eye.SetLocal(new(0, _eyeHeight + _lag, 0), Maths.Euler(_pitch, _yaw, 0));
}
