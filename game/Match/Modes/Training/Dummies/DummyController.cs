/*
 * Runs one reusable dummy from its appearance to its removal, together with its poses and sounds.
 * Init connects the components of the dummy once, and each use after that goes from Spawn to
 * Despawn. A kill comes from the hit component through OnKilled to OnKillAction, and a hit goes
 * straight to the sounds. This class never despawns the dummy by itself: its owner checks
 * IsLifetimeOver, handles kills and calls Despawn, which hands the dummy back through
 * OnDestroyAction.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>A dummy on the aim range. It stands or walks on its path until it is killed or its time is over. Dummies are reused.</summary>
public sealed class DummyController : Component
{
    private MovePath _path = null!;
    private DummyHitController _hit = null!;
    private DummyMovementController _movement = null!;
    private DummyAnimationController _animation = null!;
    private DummySoundController _sound = null!;
    private float _lifeEndTime;

    /// <summary>Called when the dummy disappears, dead or alive.</summary>
    public Action<DummyController>? OnDestroyAction { get; set; }
    public Action<DummyController, DummyKillEvent>? OnKillAction { get; set; }

    public bool IsLifetimeOver => _lifeEndTime <= Time.UnscaledNow;

    /// <summary>Called once, when it is created.</summary>
    public void Init(BipedMap body)
    {
        _hit = this.GetRequireComponent<DummyHitController>();
        _movement = this.GetRequireComponent<DummyMovementController>();
        _animation = this.GetRequireComponent<DummyAnimationController>();
        _sound = this.GetRequireComponent<DummySoundController>();
        body.Transform.SetParent(Transform, keepWorld: false);
        _hit.OnCharacterBipedSet(body);
        _hit.CreateTrigger();
        _hit.DisableHitboxes();
        _hit.OnKillAction = OnKilled;
        // The sounds get their emitter only in Init below, so no hit may arrive before this method
        // ends.
        _hit.OnHitAction = _sound.PlayHit;
        _animation.Init(body);
        _sound.Init();
    }

    /// <summary>
    /// Every value left from the previous use has to be set again here, because the same object is
    /// spawned many times.
    /// </summary>
    public void Spawn(Difficulty difficulty, MovePath path, bool armorEnabled)
    {
        SceneObject.SetActive(true);
        _hit.ArmorEnabled = armorEnabled;
        _hit.ResetHealth();
        // With a lifetime of 2 at time 10 the end is 12. With 0 the end is never reached, so only
        // a kill or the owner removes the dummy.
        _lifeEndTime = difficulty.lifetime > 0 ? Time.UnscaledNow + difficulty.lifetime : float.MaxValue;
        _path = path;
        // The path is taken at once, so that another dummy spawned in the same frame prefers a
        // different one.
        path.SetBusy();
        var (position, section) = path.GetSpawnPoint(difficulty.screenDivisionCount, difficulty.SpawnScreenZonesCurve);
        if (difficulty.Movement.IfAlive() is { } movement)
        {
            // The corners of the section that holds the spawn point limit the walk, so a dummy
            // stays on that section even if its path has several.
            _movement.StartPatternMovement(movement, position, section.startCorner.Position, section.endCorner.Position);
            _animation.PlayMovement();
        }
        else
        {
            _movement.SetStatic(position);
            _animation.PlayIdle();
        }
        _sound.PlaySpawn();
    }

    public void Despawn()
    {
        // The path becomes free only after a short delay, so a dummy that replaces this one at
        // once tends to get another path.
        _path.Release();
        OnDestroyAction?.Invoke(this);
    }

    private void OnKilled(DummyKillEvent kill)
    {
        // The owner may despawn, return and deactivate the dummy during this call. What follows
        // must work on an inactive dummy, as PlayKilled does: it needs only the position.
        OnKillAction?.Invoke(this, kill);
        _sound.PlayKilled();
    }
}

/// <summary>Animates a dummy. The legs follow its movement, and this class sets only its pose.</summary>
public sealed class DummyAnimationController : Component
{
    private const int StandTypes = 6;
    private static readonly int _standType = Animator.Hash("standType");

    [Field]
    private AnimatorGraph _animatorController = null!;

    [Field]
    private Skeleton _avatar = null!;

    private Animator _animator = null!;

    public void Init(BipedMap body)
    {
        _animator = body.AddComponent<Animator>();
        (_animator.Skeleton, _animator.Graph, _animator.KeepState) = (_avatar, _animatorController, true);
    }

    public void PlayIdle()
    {
        _animator.Play("Idle");
        // Picks a whole number from 0 to 5, since the upper end is excluded.
        _animator.SetFloat(_standType, Rand.Range(0, StandTypes));
    }

    public void PlayMovement() => _animator.Play("Movement");
}

/// <summary>Plays the sounds of a dummy. Empty names are ignored.</summary>
public sealed class DummySoundController : Component
{
    [Field]
    private HitSound _tpsBulletHitSound = new();

    [Field]
    private string _killedSound = "";

    [Field]
    private string _hitMarkerSound = "";

    [Field]
    private string _spawnSound = "";

    private HitSoundEmitter _bulletHits = null!;

    public void Init() => _bulletHits = new(_tpsBulletHitSound);

    public void PlaySpawn() => Play(_spawnSound);

    public void PlayKilled() => Play(_killedSound);

    public void PlayHit(NetworkMessage shot, bool armorEnabled)
    {
        if (_hitMarkerSound.Length > 0)
            SoundManager.Instance.PlayOneShot(_hitMarkerSound);
        // One shot can carry several hits. A single one on the head makes it a headshot, while the
        // sound is placed at the first hit, so the list must not be null or empty.
        var isHeadshot = Array.Exists(shot.hits!, hit => hit.bone == BipedBone.Head);
        _bulletHits.PlayHitAt(shot.hits![0].point, isHeadshot, hasHelmet: armorEnabled);
    }

    private void Play(string path)
    {
        if (path.Length > 0)
            SoundManager.Instance.PlayOneShotAt(path, Transform.Position);
    }
}
