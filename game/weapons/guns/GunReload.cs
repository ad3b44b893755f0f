namespace Korvanth.Vashmere.Weapons;

/// <summary>The reload of a gun with a whole magazine or single rounds.</summary>
internal sealed class GunReload(GunController gun)
{
    private GunParameters Parameters => gun.Parameters;

    /// <summary>The current round, from 1.</summary>
    private int _round;
    private bool _isRoundPending;

    public void Begin()
    {
        (_round, _isRoundPending) = (1, true);
        gun.Mecanim.TriggerReload();
    }

    /// <param name="since">Seconds since the reload began.</param>
    /// <returns>Returns true when the gun is ready again.</returns>
    public bool Update(float since) =>
        Parameters.ReloadType == ReloadType.Magazine
            ? ChangeMagazine(since)
            : InsertRounds(since - Parameters.ReloadStartOffset - _round * Parameters.RoundInsertDuration);

    private bool ChangeMagazine(float since)
    {
        if (since > Parameters.ReloadDuration)
            return true;
        if (since < GunController.MoveWindow && !gun.Mecanim.IsReloading(gun.AnimationName))
        {
            gun.Mecanim.SetWeaponNumber(gun.AnimationWeaponId);
            gun.Mecanim.TriggerReload();
        }
        if (since > Parameters.MagazineInsertTime)
            gun.Rounds.ChangeMagazine();
        return false;
    }

    /// <param name="sinceTurn">Seconds since the end of the current round's animation. Negative before that.</param>
    private bool InsertRounds(float sinceTurn)
    {
        if (_isRoundPending && sinceTurn > Parameters.RoundInsertOffset)
        {
            gun.Rounds.InsertRound();
            _isRoundPending = false;
            if (gun.Rounds.IsMagazineFull || gun.Rounds.Reserve <= 0)
            {
                gun.Mecanim.TriggerFinishReload();
                return true;
            }
        }
        if (sinceTurn <= 0)
            return false;
        _round++;
        _isRoundPending = true;
        gun.Mecanim.TriggerInsertRound();
        return false;
    }
}
