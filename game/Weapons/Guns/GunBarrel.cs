using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Fires a gun's bullets and shows their effects. The shooter's client decides what is hit. Other clients show the same marks, traces and
/// flashes from its messages.
/// </summary>
internal sealed class GunBarrel
{
    private static readonly Log _log = Log.GetLogger(nameof(GunController));

    /// <summary>The apparent distance from the eye to the muzzle, in metres, and how far below a scope a tracer starts.</summary>
    private const float MuzzleDepth = 0.5f;
    private const float BelowScope = 0.07f;

    private readonly GunController _gun;
    private readonly List<Action> _traces = [];
    private readonly Dictionary<IHitReceiver, List<BulletHitData>> _hits = [];

    public GunBarrel(GunController gun)
    {
        _gun = gun;
        if (gun.WeaponMap.GetMuzzle() == null)
            Miss(WeaponPart.MuzzlePoint);
        else if (Parameters.MuzzleType == MuzzleType.Double && gun.WeaponMap.GetMuzzle(second: true) == null)
            Miss(WeaponPart.MuzzlePoint2);
    }

    private void Miss(WeaponPart point) => _log.Error($"Weapon {_gun.SceneObject.Name} is not valid, {point} not found");

    /// <summary>The muzzle that fires next, for guns with two.</summary>
    public int BarrelIndex { get; set; }

    private GunParameters Parameters => _gun.Parameters;
    private PlayerController Player => _gun.Player!;

    private Transform GetMuzzle()
    {
        var second = _gun.WeaponMap.GetMuzzle(second: true);
        var isSecond = Parameters.MuzzleType == MuzzleType.Double ? BarrelIndex == 1 : second != null && !_gun.IsFps;
        return (isSecond ? second : _gun.WeaponMap.GetMuzzle())!;
    }

    /// <param name="direction">The direction of the whole shot.</param>
    /// <returns>What other clients need to show each bullet.</returns>
    public SingleShotData[] CastBullets(Vector3 direction, List<BulletRay> rays, RecoilSyncData recoil)
    {
        var parameters = new HitParameters(
            Parameters.PenetrationPower,
            Parameters.ArmorPenetration,
            Parameters.HitRange,
            Parameters.Impulse,
            Parameters.Damage
        );
        _hits.Clear();
        var shots = new SingleShotData[rays.Count];
        for (var i = 0; i < shots.Length; i++)
        {
            var found = HitCaster.Cast(rays[i].Origin, rays[i].Direction, parameters);
            foreach (var (receiver, hits) in found.PlayerHits)
                if (!_hits.TryAdd(receiver, hits))
                    _hits[receiver].AddRange(hits);
            shots[i] = new()
            {
                start = found.Start,
                end = found.End,
                surfaceHits = [.. found.SurfaceHits],
                recoil = recoil,
            };
            ShowBullet(shots[i]);
        }
        SendHits(direction);
        return shots;
    }

    /// <summary>Sends one message for each player who was hit, even if several pellets hit them.</summary>
    private void SendHits(Vector3 direction)
    {
        var shooter = Player.Hit;
        foreach (var (receiver, hits) in _hits)
            receiver.ApplyShot(
                new NetworkMessage
                {
                    position = receiver.CachedTransform.Position,
                    direction = direction,
                    weaponId = _gun.WeaponId,
                    playerId = _gun.OwnerId,
                    skinId = _gun.SkinId,
                    hits = [.. hits],
                },
                shooter
            );
    }

    public void EmitMuzzleFlash()
    {
        if (_gun.IsVisible && Parameters.MuzzleFlashType != MuzzleFlashType.None)
            MuzzleFlashEmitter.Instance.Emit(Parameters.MuzzleFlashType, GetMuzzle(), _gun.IsFps);
    }

    /// <summary>Shows a bullet's marks at once, and its tracer after the view has moved by the recoil.</summary>
    public void ShowBullet(SingleShotData shot)
    {
        SurfaceImpactsEmitter.Instance.EmitImpacts(_gun.WeaponId, shot.surfaceHits!, Player.ViewMode, _gun.Sound.ImpactRelation);
        // During a jump the weapon swings too much for the muzzle's direction to look right.
        if (Player.Movement.CurrentStateId() != MovementStateId.Jump)
            _traces.Add(() => EmitTrace(shot));
    }

    public void ShowTraces()
    {
        foreach (var trace in _traces)
            trace();
        _traces.Clear();
    }

    private void EmitTrace(SingleShotData shot) =>
        BulletTraceEmitter.Instance.Emit(
            GetTraceStart(Player.IsMine ? GetMuzzle().Position : shot.start),
            shot.end,
            Parameters.BulletTraceType,
            thirdPerson: !_gun.IsFps,
            throughSight: Parameters.SightType != SightType.Default && _gun.Aim.curState != AimState.NotAiming,
            _gun.Sound.EnemyValue
        );

    /// <summary>
    /// Returns the apparent position of the muzzle. It differs from the real one, because another camera draws the first-person arms.
    /// </summary>
    /// <param name="fallback">The result for a shooter who is not visible.</param>
    private Vector3 GetTraceStart(Vector3 fallback)
    {
        if (!_gun.IsFps || Player.FpsCamera == null || Player.MainCamera == null)
            return Player.Occlusion.IsVisible ? GetMuzzle().Position : fallback;
        var eye = Player.MainCamera.Camera;
        if (Parameters.SightType == SightType.SniperScope && _gun.Aim.curState == AimState.Aiming)
            return eye.Transform.Position - eye.Transform.Up * BelowScope;
        var seen = Player.FpsCamera.Camera.WorldToViewport(GetMuzzle().Position);
        return eye.ViewportToWorld(seen with { Z = MuzzleDepth });
    }
}
