using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tools;

/// <summary>Lets everybody plant and defuse in a level that is tried without a match.</summary>
public sealed class TestBomb : IBombListener
{
    /// <summary>Raised when the bomb has exploded or was defused.</summary>
    public event Action? Ended;

    /// <summary>The first player who comes carries the bomb.</summary>
    public void GiveTo(PlayerController player)
    {
        BombManager.Instance.SetListener(this);
        if (!BombManager.Instance.Carrier.IsBomberInitialized())
            BombManager.Instance.Carrier.SetInitBomberIsMe();
        player.Weaponry.AddWeaponById(WeaponId.Defuser);
    }

    public void OnBombExploded(PhotonPlayer? planter) => Ended?.Invoke();

    public void OnBombDefused(PhotonPlayer? defuser, float timeLeft) => Ended?.Invoke();

    public void OnPlantOutsideSite() { }

    public void OnPlantStarted() { }

    public void OnBombPlanted(PhotonPlayer? planter, float duration) { }

    public void OnBombBeep() { }

    public void OnLocalDefuseStarted() { }
}
