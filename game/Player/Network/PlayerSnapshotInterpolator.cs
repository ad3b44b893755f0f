namespace Korvanth.Vashmere.Player;

/// <summary>Interpolates a player's state between two snapshots. For hidden players it only computes position and weapons.</summary>
public sealed class PlayerSnapshotInterpolator : SnapshotInterpolator
{
    private readonly MecanimSnapshotInterpolator _mecanim = new();
    private readonly AimSnapshotInterpolator _aim = new();
    private readonly MovementSnapshotInterpolator _movement = new();
    private readonly WeaponrySnapshotInterpolator _weaponry = new();
    private readonly PlayerSnapshot _result = new();

    public Visibility Visibility { get; set; }

    /// <returns>The result, which is reused by the next call.</returns>
    public override PlayerSnapshot Interpolate(GameMessageBase from, GameMessageBase to, float factor)
    {
        var (a, b) = ((PlayerSnapshot)from, (PlayerSnapshot)to);
        if (Visibility == Visibility.Visible)
        {
            _result.Mecanim = _mecanim.Interpolate(a.Mecanim, b.Mecanim, factor);
            _result.Aim = _aim.Interpolate(a.Aim, b.Aim, factor);
        }
        _result.Weaponry = _weaponry.Interpolate(a.Weaponry, b.Weaponry, factor);
        _result.Movement = _movement.Interpolate(a.Movement, b.Movement, factor);
        return _result;
    }
}
