/*
 * Keeps a pool of particle effects for each kind of grenade and plays one for each explosion that
 * is recent enough. Init fills the tables that the other methods look up by kind, so it has to run
 * before Play. Play passes the normal of the surface that was hit to PlayParticles and DrawDecal.
 * An effect sits in _active while it plays, until ReturnParticles or StopAll puts it back into
 * _free.
 */
using Korvanth.Vashmere.Effects;

namespace Korvanth.Vashmere.Weapons;

/// <summary>Shows the explosions of grenades and their scorch marks.</summary>
public sealed class GrenadeParticlesEmitter : LazySingleton<GrenadeParticlesEmitter>
{
    private readonly Dictionary<WeaponId, GrenadeEffectParameters> _parameters = [];

    /// <summary>The scorch marks of each kind of grenade that leaves any.</summary>
    private readonly Dictionary<WeaponId, DecalRange> _decalRanges = [];
    private readonly Dictionary<WeaponId, Queue<ParticleEffect>> _free = [];
    private readonly Dictionary<WeaponId, HashSet<ParticleEffect>> _active = [];

    private readonly record struct DecalRange(int First, int Count);

    public void Init(GrenadeParameters[] grenades, GrenadeManagerSettings settings)
    {
        GrenadeDecalsDrawer.Instance.Initialize(settings.DecalsParameters);
        foreach (var grenade in grenades)
        {
            var parameters = WeaponResources.LoadEffectParameters(grenade.Id);
            _parameters[grenade.Id] = parameters;
            if (parameters.Decals.Length > 0)
                _decalRanges[grenade.Id] = new(GrenadeDecalsDrawer.Instance.AddSprites(parameters.Decals), parameters.Decals.Length);
            (_free[grenade.Id], _active[grenade.Id]) = ([], []);
            // CreateParticles reads _parameters and _free, so both need their entry for this kind
            // by now.
            for (var i = 0; i < parameters.ParticlesPoolSize; i++)
                CreateParticles(grenade.Id);
        }
    }

    private void CreateParticles(WeaponId kind)
    {
        var particles = Clone(_parameters[kind].Particles, Transform).GetRequireComponent<ParticleEffect>();
        particles.Stop();
        _free[kind].Enqueue(particles);
    }

    /// <param name="collision">The last contact of the grenade, if there was one.</param>
    /// <param name="timestamp">When it exploded, by the room's clock.</param>
    public void Play(WeaponId kind, Vector3 position, Contact? collision, double timestamp)
    {
        // Without a contact point the particles are not turned, and the scorch mark is sought
        // straight below.
        var normal = collision is { Points.Length: > 0 } ? collision.Points[0].Normal : (Vector3?)null;
        PlayParticles(kind, position, normal, timestamp);
        if (_decalRanges.TryGetValue(kind, out var decals))
            DrawDecal(_parameters[kind], decals, position, normal ?? Vector3.UnitY);
    }

    private void PlayParticles(WeaponId kind, Vector3 position, Vector3? normal, double timestamp)
    {
        // Players who join later see only the rest of the smoke, or only the scorch mark.
        var timeLeft = timestamp + _parameters[kind].ParticleDuration - PhotonNetwork.time;
        // An explosion at 100 with a duration of 2 has 0.5 seconds left at 101.5. At 103 the
        // result is -1, and no effect is taken.
        if (timeLeft < 0)
            return;
        // The pool size is only a starting count: when all effects are playing, a new one is made
        // and stays in the pool.
        if (_free[kind].Count == 0)
            CreateParticles(kind);
        var particles = _free[kind].Dequeue();
        _active[kind].Add(particles);
        particles.Transform.LocalPosition = position;
        if (normal is { } away && _parameters[kind].ParticleAdaptiveRotation)
            particles.Transform.Rotation = Maths.LookRotation(away);
        particles.Play();
        StartRoutine(ReturnParticles(kind, particles, (float)timeLeft));
    }

    private IEnumerator ReturnParticles(WeaponId kind, ParticleEffect particles, float seconds)
    {
        yield return new WaitSeconds(seconds);
        particles.Stop();
        _active[kind].Remove(particles);
        _free[kind].Enqueue(particles);
    }

    private static void DrawDecal(GrenadeEffectParameters parameters, DecalRange decals, Vector3 position, Vector3 normal)
    {
        // The ray runs from the grenade into the surface, so an explosion farther off than
        // DecalCastDistance leaves no mark.
        if (!Physics.RayCast(position, -normal, out var hit, parameters.DecalCastDistance, Layers.DecalsLayerMask))
            return;
        var sprite = Rand.Range(decals.First, decals.First + decals.Count);
        GrenadeDecalsDrawer.Instance.AddDecal(hit.Point, hit.Normal, parameters.DecalSize, sprite);
    }

    /// <summary>Removes all smoke and fire, also what is only left of earlier explosions.</summary>
    public void StopAll()
    {
        // A ReturnParticles that still waits would put its effect into _free a second time, and
        // two explosions could then share it.
        StopAllRoutines();
        foreach (var (kind, active) in _active)
        {
            foreach (var particles in active)
                _free[kind].Enqueue(particles);
            active.Clear();
            // _free holds all effects of this kind by now, so those that had already stopped are
            // cleared too.
            foreach (var particles in _free[kind])
                particles.Clear();
        }
    }
}
