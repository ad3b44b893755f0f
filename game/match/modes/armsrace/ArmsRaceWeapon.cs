using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>One weapon of the arms race.</summary>
public sealed class ArmsRaceWeapon
{
    [Field]
    private int _score = 1;

    [Field]
    private WeaponId _ctId;

    [Field]
    private WeaponId _trId;

    /// <summary>Kills that are needed for the next weapon, 8 at most.</summary>
    public int Score => _score;
    public WeaponId CtId => _ctId;
    public WeaponId TrId => _trId;

    public WeaponId IdFor(Team team) => team == Team.Ct ? _ctId : _trId;
}
