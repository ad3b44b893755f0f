using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>
/// Tells the bomb manager who the local player is while they are alive. The manager gives them the bomb and damages them when it explodes.
/// </summary>
public sealed class BombWeaponryController : Controller
{
    private WeaponryController _weaponry = null!;
    private PlayerHitController _hit = null!;
    private bool _isRegistered;

    public override void Setup()
    {
        base.Setup();
        _weaponry = this.GetRequireComponent<WeaponryController>();
        _hit = this.GetRequireComponent<PlayerHitController>();
    }

    public override void OnInstantiated()
    {
        base.OnInstantiated();
        _isRegistered = IsMine && BombManager.IsNetworkReady;
        if (_isRegistered)
            BombManager.Instance.BindPlayer(_weaponry, _hit);
    }

    public override void OnReleased()
    {
        if (_isRegistered && BombManager.IsNetworkReady)
            BombManager.Instance.UnbindPlayer(_weaponry);
        _isRegistered = false;
        base.OnReleased();
    }
}
