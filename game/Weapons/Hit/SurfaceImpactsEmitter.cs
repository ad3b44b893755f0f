using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Effects;

/// <summary>Shows and plays the impacts of bullets and knives on the level: dust, sparks, splinters and holes.</summary>
public sealed class SurfaceImpactsEmitter : SimpleEffectsEmitter<SurfaceImpactsEmitter, int>
{
    private const float BulletHeardDistance = 8;
    private const float KnifeHeardDistance = 12;
    private const float OwnShot = 2;

    private readonly Dictionary<SurfaceType, int> _surfaceToParam = [];
    private readonly Dictionary<WeaponId, ImpactSound> _weaponSounds = [];
    private SurfaceImpactParams _params = null!;

    /// <summary>The range of sprites for each type of surface. The end is exclusive.</summary>
    private (int First, int End)[] _decalRanges = [];
    private ImpactSound _bulletSound = null!;
    private ImpactSound _knifeSound = null!;

    public void Initialize() => Initialize(ResourceLoader.Load<SurfaceImpactParams>("Effects/SurfaceImpactParams"));

    /// <summary>Loads the effects. If the asset lacks a surface type, no impacts are shown at all.</summary>
    public void Initialize(SurfaceImpactParams parameters)
    {
        _params = parameters;
        BulletHoleDecalsDrawer.Instance.Initialize(parameters.DecalsParameters);
        if (parameters.BulletImpactParams.Length == 0)
            throw new InvalidOperationException("Effects/SurfaceImpactParams invalid");
        if (!MapSurfaces() || !Validate())
            return;
        Initialize(parameters.EffectDetails);
        RegisterDecals();
        _bulletSound = new(parameters.BulletImpactSoundEvent, BulletHeardDistance);
        _knifeSound = new(parameters.KnifeImpactSoundEvent, KnifeHeardDistance);
        foreach (var (weapon, sounds) in WeaponManager.Instance.GetImpactSoundTable())
            _weaponSounds[weapon] = new(sounds.ImpactSound, sounds.ImpactSoundDistance);
    }

    private bool MapSurfaces()
    {
        for (var i = 0; i < _params.BulletImpactParams.Length; i++)
        {
            var surfaces = _params.BulletImpactParams[i].SurfaceTypes;
            if (surfaces.Length == 0)
                return Refuse($"SurfaceTypes not set for ${_params.BulletImpactParams[i]}");
            foreach (var surface in surfaces)
                if (!_surfaceToParam.TryAdd(surface, i))
                    return Refuse($"{surface} already defined");
        }
        return true;
    }

    private bool Validate()
    {
        var isComplete = true;
        foreach (var surface in Enum.GetValues<SurfaceType>())
            if (surface is SurfaceType.Unknown or SurfaceType.Character)
                continue;
            else if (!_surfaceToParam.TryGetValue(surface, out var i))
                isComplete = Refuse($"SurfaceImpact not found for SurfaceType {surface}");
            else if (_params.BulletImpactParams[i].Particles == null)
                isComplete = Refuse($"SurfaceImpact.Particles for SurfaceType {surface} is null");
        return _params.KnifeHitParams == null ? Refuse("Knife params not set") : isComplete;
    }

    private static bool Refuse(string reason)
    {
        Log.Error(reason);
        return false;
    }

    private void RegisterDecals()
    {
        var all = _params.BulletImpactParams.SelectMany(param => param.Decals).ToArray();
        var next = BulletHoleDecalsDrawer.Instance.AddSprites(all);
        _decalRanges = [.. _params.BulletImpactParams.Select(param => (next, next += param.Decals.Length))];
    }

    protected override int[] GetKeys() => [.. Enumerable.Range(0, _params.BulletImpactParams.Length)];

    protected override ParticleEffect GetTemplate(int key) => _params.BulletImpactParams[key].Particles!;

    /// <param name="hits">The hits of one bullet or stab, in order.</param>
    /// <param name="viewMode">The view mode of the weapon. Effects of the first-person weapon are always shown.</param>
    /// <param name="teamEnemy">A parameter of the sound: 2 for the local player's own shots, 0 for teammates, 1 for enemies.</param>
    public void EmitImpacts(WeaponId weapon, IReadOnlyList<SurfaceHit> hits, ViewMode viewMode, float teamEnemy)
    {
        if (PoolSize == 0)
            return;
        for (var i = 0; i < hits.Count; i++)
        {
            var hit = hits[i];
            if (!_surfaceToParam.TryGetValue(hit.surface, out var key))
                continue;
            var isOwn = viewMode == ViewMode.FPS;
            // The player cannot see what their own bullet hits behind the first surface.
            var isVisible = isOwn ? i == 0 : OcclusionControl.Instance.HasLineOfSight(hit.point);
            if (isVisible && (isOwn || OcclusionControl.Instance.IsInViewport(hit.point)))
                Emit(key, hit.point, hit.normal, isOwn);
            if (isVisible || isOwn)
                AddDecal(weapon, key, hit);
            if (isVisible)
                PlayImpactSound(weapon, hit, teamEnemy);
        }
    }

    /// <summary>Shows a hit on a metal target. It leaves no hole, because the target moves.</summary>
    public void EmitTargetImpact(WeaponId weapon, Vector3 point, Vector3 normal)
    {
        var hit = new SurfaceHit
        {
            point = point,
            normal = normal,
            surface = SurfaceType.MetalGrate,
        };
        EmitImpact(hit, ViewMode.FPS);
        PlayImpactSound(weapon, hit, OwnShot);
    }

    /// <summary>Shows only the particles, for example for a hit on a helmet.</summary>
    public void EmitImpact(SurfaceHit hit, ViewMode viewMode)
    {
        if (_surfaceToParam.TryGetValue(hit.surface, out var key))
            Emit(key, hit.point, hit.normal, viewMode == ViewMode.FPS);
    }

    private void AddDecal(WeaponId weapon, int key, SurfaceHit hit)
    {
        var (first, end) = _decalRanges[key];
        if (hit.surface is SurfaceType.MetalGrate or SurfaceType.SolidMetalNoHole || weapon.IsKnife() || first == end)
            return;
        BulletHoleDecalsDrawer.Instance.AddDecal(hit.point, hit.normal, _params.BulletImpactParams[key].Size, Rand.Range(first, end));
    }

    private void PlayImpactSound(WeaponId weapon, SurfaceHit hit, float teamEnemy)
    {
        if (_weaponSounds.TryGetValue(weapon, out var special))
            special.Play(hit.point, ImpactSurfaceSound.FromSurface(hit.surface), teamEnemy);
        else if (weapon.IsKnife())
            _knifeSound.Play(hit.point, ImpactSurfaceSound.FromSurface(hit.surface), teamEnemy);
        else
            _bulletSound.Play(hit.point, BulletImpactSurfaceSound.FromSurface(hit.surface), teamEnemy);
    }
}
