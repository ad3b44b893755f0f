/*
 * Builds the snapshot to show between two others. What is carried comes whole from the later one,
 * while the time and, if possible, the held weapon's state are blended. One result and one state
 * interpolator are kept between calls.
 */
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>Interpolates a player's weapons between two snapshots. Only the state of the current weapon is interpolated.</summary>
public sealed class WeaponrySnapshotInterpolator : SnapshotInterpolator
{
    private static readonly Log _log = Log.GetLogger(nameof(WeaponrySnapshotInterpolator));

    private readonly WeaponrySnapshot _result = new();
    private WeaponStateInterpolator? _states;

    /// <returns>The result, which is reused by the next call.</returns>
    public override WeaponrySnapshot Interpolate(GameMessageBase from, GameMessageBase to, float factor)
    {
        var (a, b) = ((WeaponrySnapshot)from, (WeaponrySnapshot)to);
        _result.CurrentSlot = b.CurrentSlot;
        _result.KitState = b.KitState;
        _result.KitType = b.KitType;
        _result.KitId = b.KitId;
        // The list is shared with the later snapshot, not copied, so changing it in the result
        // changes it there too.
        _result.Entries = b.Entries;
        _result.Count = b.Count;
        _result.WeaponType = b.WeaponType;
        _result.Time = Maths.Lerp(a.Time, b.Time, factor);
        _states = WeaponStateFactory.GetInterpolator(b.WeaponType, _states);
        // States blend only if both snapshots hold the same weapon. After a switch from rifle to
        // knife, the knife's state is used whole for any factor, in line with the slot above.
        if (_states == null)
            _log.Error($"No {b.WeaponType} implementation fount");
        else
            _result.WeaponState =
                a.WeaponType == b.WeaponType && a.CurrentEntry?.WeaponId == b.CurrentEntry?.WeaponId
                    ? _states.Interpolate(a.WeaponState!, b.WeaponState!, factor)
                    : b.WeaponState;
        if (_result.WeaponState != null)
            _result.WeaponState.time = _result.Time;
        return _result;
    }
}
