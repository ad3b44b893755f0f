/*
 * Keeps a pool of screen effects for each kind of grenade. Init builds the pools and must run
 * first. Play and PlayRest get a view through Take, which moves it from _free to _active. When the
 * view ends, its Stop calls Release, which moves it back. Between calls a view is in just one of
 * the two collections, and reuse depends on that.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Shows the full-screen effects of grenades that explode near the player whom the camera shows.</summary>
public sealed class GrenadeEffectEmitter : LazySingleton<GrenadeEffectEmitter>
{
    private readonly Dictionary<WeaponId, GrenadeEffectParameters> _parameters = [];
    /// <summary>
    /// Has the same keys as _active: only kinds with a screen effect. Take treats a missing key as
    /// nothing to show.
    /// </summary>
    private readonly Dictionary<WeaponId, Queue<GrenadeEffectController>> _free = [];

    /// <summary>The running effects, oldest first.</summary>
    private readonly Dictionary<WeaponId, List<GrenadeEffectController>> _active = [];
    private Transform _firstLayer = null!;
    private Transform _lastLayer = null!;

    public void Init(GrenadeParameters[] grenades)
    {
        var canvas = SceneObject.Find("Canvas")?.GetRequireComponent<Canvas>() ?? throw new InvalidOperationException("Canvas not found");
        _firstLayer = CreateLayer("GrenadeEffectsFirst", canvas.Transform);
        _firstLayer.SetFirst();
        _lastLayer = CreateLayer("GrenadeEffectsLast", canvas.Transform);
        foreach (var grenade in grenades)
        {
            var parameters = WeaponResources.LoadEffectParameters(grenade.Id);
            // Stored before the check, so that kinds without a screen effect can be looked up too,
            // and before Create, which reads it.
            _parameters[grenade.Id] = parameters;
            if (!parameters.HasScreenEffect)
                continue;
            (_free[grenade.Id], _active[grenade.Id]) = ([], []);
            // With a size of 0, effects appear only if the pool may grow in Take.
            for (var i = 0; i < parameters.EffectPoolSize; i++)
                _free[grenade.Id].Enqueue(Create(grenade.Id));
        }
    }

    private static CanvasRect CreateLayer(string name, Transform canvas)
    {
        var layer = new SceneObject(name);
        layer.Transform.SetParent(canvas, keepWorld: false);
        var rect = (CanvasRect)layer.Transform;
        GrenadeEffectController.Stretch(rect);
        return rect;
    }

    private GrenadeEffectController Create(WeaponId kind)
    {
        var parameters = _parameters[kind];
        // A kind gets one view, and the first enabled effect wins. If flash and damage are both
        // enabled, only the flash is shown, though Play still shakes the camera.
        var view =
            parameters.FlashbangEffect.Enabled ? Create<FlashbangEffectController>(_lastLayer)
            : parameters.SmokeEffect.Enabled ? Create<SmokeEffectController>(_firstLayer)
            : parameters.DamageEffect.Enabled ? Create<DamageEffectController>(_firstLayer)
            : throw new InvalidOperationException("Unsupported");
        view.Init(this, kind, parameters);
        return view;
    }

    private static GrenadeEffectController Create<T>(Transform layer)
        where T : GrenadeEffectController
    {
        var o = new SceneObject(typeof(T).Name);
        o.Transform.SetParent(layer, keepWorld: false);
        return o.AddComponent<T>();
    }

    public void Play(WeaponId kind, Vector3 position, PlayerController? viewer)
    {
        // Smoke skips the CanSuffer test, so it plays even with no viewer or far away. An unknown
        // kind is ignored.
        if (!_parameters.TryGetValue(kind, out var parameters) || !parameters.SmokeEffect.Enabled && !CanSuffer(parameters, position))
            return;
        if (Take(kind) is not { } view)
            return;
        view.Play(position, viewer);
        if (parameters.DamageEffect.Enabled)
            PlayerMainCamera.Instance.PlayGrenadeExplosionShake();
    }

    /// <summary>Shows what is left of an explosion to a player who has just joined: smoke, but no flash or fire.</summary>
    /// <param name="age">The time since the explosion, in seconds.</param>
    public void PlayRest(WeaponId kind, Vector3 position, float age)
    {
        // Take comes last, because it moves a view to the active list and may cut off a running
        // one. Smoke of 18 seconds is shown at an age of 5, but not at 18. The kind must be known
        // from Init, or the lookup throws.
        if (_parameters[kind].SmokeEffect is { Enabled: true } smoke && age < smoke.Duration && Take(kind) is SmokeEffectController cloud)
            cloud.Play(position, age);
    }

    /// <summary>
    /// Whether the explosion affects the player whom the camera shows. This does not apply to smoke, which is there for everybody.
    /// </summary>
    private static bool CanSuffer(GrenadeEffectParameters parameters, Vector3 position) =>
        PlayerMainCamera.HasInstance
        && PlayerMainCamera.Instance.HasPlayer
        && !(
            parameters.EnableOnlyInRadius
            && Vector3.Distance(PlayerMainCamera.Instance.CachedTransform.Position, position) > parameters.Radius
        );

    /// <summary>
    /// Uses a waiting view if there is one. Otherwise a rubber pool grows, and a fixed pool gives
    /// up its oldest running effect: with two views, both busy, a third explosion takes over the
    /// first. Returns null if the kind has no pool or a fixed pool has no views.
    /// </summary>
    private GrenadeEffectController? Take(WeaponId kind)
    {
        if (!_free.TryGetValue(kind, out var free))
            return null;
        var active = _active[kind];
        if (free.Count == 0 && _parameters[kind].IsRubberPool)
            free.Enqueue(Create(kind));
        else if (free.Count == 0 && active.Count > 0)
        {
            // Reuse the oldest effect.
            free.Enqueue(active[0]);
            // Removed here and added again at the end below, so the list stays sorted by age and
            // holds the view once.
            active.RemoveAt(0);
        }
        if (!free.TryDequeue(out var view))
            return null;
        active.Add(view);
        return view;
    }

    internal void Release(WeaponId kind, GrenadeEffectController view)
    {
        // Remove fails for a view that is not active, so stopping an effect twice does not queue
        // it twice.
        if (_active[kind].Remove(view))
            _free[kind].Enqueue(view);
    }

    public void StopAll()
    {
        // Each Stop shortens the list through Release, which is why this takes the first entry
        // until none is left. An override of Stop that did not call the base method would make
        // this loop endless.
        foreach (var active in _active.Values)
            while (active.Count > 0)
                active[0].Stop();
    }
}
