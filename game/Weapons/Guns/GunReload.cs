namespace Korvanth.Vashmere.Weapons;

/// <summary>Reloads a gun: changes the magazine or loads one round after the other.</summary>
internal sealed class GunReload(GunController gun)
{
    private GunParameters Parameters => gun.Parameters;

    /// <summary>The number of the current round, starting with 1.</summary>
    private int _round;
    private bool _isRoundPending;

    public void Begin()
    {
        (_round, _isRoundPending) = (1, true);
        gun.Mecanim.TriggerReload();
    }

    /// <param name="since">The time since the reload began, in seconds.</param>
    /// <returns>Whether the gun is ready again.</returns>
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

    /// <param name="sinceTurn">The time since the end of the current round's animation, in seconds. Negative if it is not over yet.</param>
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
