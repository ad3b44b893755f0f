/*
 * Gives the occlusion system the bounds of a player and the points whose visibility decides
 * whether the player is shown. Init has to run first, because it fetches the capsule and registers
 * the occludee.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Player;

/// <summary>Hides players behind walls. It tests points on a plane that faces the camera.</summary>
public sealed class PlayerOcclusionController : ObjectOccludee
{
    /// <summary>
    /// Factors for the depth of the hit points, matched by index. Hit points after the sixth are
    /// not shifted.
    /// </summary>
    private static readonly float[] _shifts = [1, 0.5f, 0.5f, -0.5f, -0.5f, -1];

    [Field]
    private Vector2[] _hitPoints = [];

    private CharacterCapsule _capsule = null!;

    public PlayerController Player { get; private set; } = null!;

    public override void Init()
    {
        base.Init();
        _capsule = this.GetRequireComponent<CharacterCapsule>();
        Player = this.GetRequireComponent<PlayerController>();
        OcclusionControl.Instance.RegisterOccludee(this);
    }

    public override Box GetBounds() => _capsule.Bounds;

    public override List<Vector3> GetTestPoints(Vector3 observer)
    {
        var foot = Transform.Position;
        var toObserver = observer - foot;
        var ahead = Maths.Normalize(toObserver with { Y = 0 });
        // The horizontal direction at right angles to ahead: (0, 0, 1) gives (-1, 0, 0).
        var side = new Vector3(-ahead.Z, 0, ahead.X);
        // From above, the far edge of head and shoulders becomes visible first.
        var depth = toObserver.Y > 0 ? -0.4f : 0.4f;
        var points = new List<Vector3>(_hitPoints.Length);
        for (var i = 0; i < _hitPoints.Length; i++)
        {
            // For an observer above, the first point moves by 1 * -0.4, so 0.4 away from the
            // observer, and the sixth moves 0.4 towards them.
            var shift = i < _shifts.Length ? _shifts[i] * depth : 0;
            points.Add(foot + side * _hitPoints[i].X + Vector3.UnitY * _hitPoints[i].Y + ahead * shift);
        }
        return points;
    }
}
