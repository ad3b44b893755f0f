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

    /// <summary>Metres between the eyes and the visible muzzle, and the height of a shot below a scope.</summary>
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

    private void Miss(WeaponPart point) => _log.ErrorFormat("Weapon {0} is not valid, {1} not found", _gun.SceneObject.Name, point);

    /// <summary>The muzzle that fires, for guns with two.</summary>
    public int BarrelIndex { get; set; }

    private GunParameters Parameters => _gun.Parameters;
    private PlayerController Player => _gun.Player!;

    private Transform GetMuzzle()
    {
        var second = _gun.WeaponMap.GetMuzzle(second: true);
        var isSecond = Parameters.MuzzleType == MuzzleType.Double ? BarrelIndex == 1 : second != null && !_gun.IsFps;
        return (isSecond ? second : _gun.WeaponMap.GetMuzzle())!;
    }

    // ---- bullets ----

    /// <param name="direction">The direction of the whole shot.</param>
    /// <returns>Data about each bullet for other clients.</returns>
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

    /// <summary>Sends one message for each player who was hit, with all pellets.</summary>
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

    // ---- effects ----

    public void EmitMuzzleFlash()
    {
        if (_gun.IsVisible && Parameters.MuzzleFlashType != MuzzleFlashType.None)
            MuzzleFlashEmitter.Instance.Emit(Parameters.MuzzleFlashType, GetMuzzle(), _gun.IsFps);
    }

    /// <summary>Marks appear at once, the trace after the recoil has moved the view.</summary>
    public void ShowBullet(SingleShotData shot)
    {
        SurfaceImpactsEmitter.Instance.EmitImpacts(_gun.WeaponId, shot.surfaceHits!, Player.ViewMode, _gun.Sound.ImpactRelation);
        // In the air the weapon swings too much for an accurate direction.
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

    /// <summary>The visible position of the muzzle. The first-person weapon is drawn by its own camera.</summary>
    /// <param name="fallback">For invisible shooters.</param>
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
