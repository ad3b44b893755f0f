/*
 * Supplies the position, bounds and visibility of the name plate above a player. OnPreInitialize
 * has to run first, because it fetches the player and the collider that the other methods read.
 * GetScreenPoint follows the head of a visible player and eases towards a fixed height for a
 * hidden one; _currentHeight carries the height over between these two cases.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Markers;

/// <summary>Gives another player a name plate.</summary>
public sealed class PlayerMarkerTrigger : MarkerTrigger
{
    private const float StandingHeight = 1.8f;
    private const float CrouchHeight = 1.3f;

    /// <summary>How fast the name plate follows a hidden player.</summary>
    private const float FollowSpeed = 5;

    private static readonly Vector3 _headOffset = new(0, 0.35f, 0);

    private Collider _markerCollider = null!;
    private float _currentHeight = StandingHeight;

    public PlayerController Player { get; private set; } = null!;

    public override void OnPreInitialize()
    {
        Player = this.GetRequireComponent<PlayerController>();
        _markerCollider = this.GetRequireComponent<Collider>();
        _currentHeight = StandingHeight;
        base.OnPreInitialize();
    }

    public override Box GetBounds() => _markerCollider.Bounds;

    public override Collider GetTrigger() => _markerCollider;

    /// <summary>Above the head of a visible player. Behind a wall the height only depends on whether the player crouches.</summary>
    public override Vector3 GetScreenPoint()
    {
        var root = Player.Transform.Position;
        if (Player.Occlusion.IsVisible)
        {
            var head = Player.CharacterBiped.Head!.Position + _headOffset;
            // Kept as the height above the root, so that the plate continues from here without a
            // jump once the player is hidden.
            _currentHeight = head.Y - root.Y;
            return head;
        }
        var height = Player.Movement.CurrentStateId() == MovementStateId.Crouch ? CrouchHeight : StandingHeight;
        // Closes a share of the remaining gap on each call. With a delta of 0.02 seconds the share
        // is 0.1, so a plate at 1.8 moves to 1.75 on its way to 1.3.
        _currentHeight = Maths.Lerp(_currentHeight, height, Time.Delta * FollowSpeed);
        return root + new Vector3(0, _currentHeight, 0);
    }

    public override bool IsVisible() => ViewState == VisibilityState.Visible && Player.IsBodyEnabled;

    protected override bool CanCastTrigger() => OcclusionState == VisibilityState.Visible;

    public override bool IsActiveForSpectator() => true;
}
