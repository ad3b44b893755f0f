/*
 * Shows one reusable bomb object through its rounds. Initialize builds the model, effect and
 * sounds once and must come before everything else; Plant then places and enables the object.
 * OnFrame compares the remaining time with the beep steps, beeps faster or slower accordingly, and
 * hands over to one final clip shortly before the end. It never triggers the explosion itself:
 * Defuse and Explode are called from outside and silence the beeps. ResetBomb has to run before
 * the next Plant.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// The planted bomb that players see and hear. <see cref="BombManager"/> decides when it is planted, defused or explodes.
/// </summary>
public sealed class PlantedBombController : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(PlantedBombController));

    private BombParameters _bombParameters = null!;
    private BombExtendedParameters _extendedParameters = null!;
    private ParticleEffect _explosion = null!;
    private BombIndicator _indicator = null!;
    private ObjectOcclusionController _occlusion = null!;
    private BeepSoundPlayer _beepSound = null!;
    private OneShotSoundPlayer _detonatedSound = null!;
    private OneShotSoundPlayer _defusedSound = null!;
    private Action? _onBeep;
    /// <summary>
    /// Seconds until the next beep. Zero or less means that a beep is due, so the first frame after
    /// planting beeps at once.
    /// </summary>
    private float _nextBeepIn;
    /// <summary>
    /// Only grows during a round. It selects the interval and is also the sound's parameter value,
    /// so it must stay below FinalElementIndex.
    /// </summary>
    private int _beepStep;

    /// <summary>
    /// Stays true after a defusal or an explosion, until ResetBomb.
    /// </summary>
    public bool IsPlanted { get; private set; }
    public bool IsDetonated { get; private set; }
    public bool IsDefused { get; private set; }

    /// <summary>When it was planted, by the room's clock.</summary>
    public double PlantTimestamp { get; private set; }

    /// <summary>When it was planted, by this client's clock.</summary>
    public float PlantTime { get; private set; }
    /// <summary>
    /// Null until the first Plant.
    /// </summary>
    public Transform BombTransform { get; private set; } = null!;
    public WeaponLodGroup LodGroup { get; private set; } = null!;

    protected override void OnCreated() => SceneObject.SetActive(false);

    public void Initialize(BombParameters parameters, BombSoundParameters sounds, BombExtendedParameters extended)
    {
        (_bombParameters, _extendedParameters) = (parameters, extended);
        var model = Clone(WeaponResources.LoadModel(WeaponId.Bomb), Transform);
        // Init must precede any SetVisible call, which throws on a group without loaded layers.
        LodGroup = model.GetRequireComponent<WeaponLodGroup>();
        LodGroup.Init(WeaponId.Bomb);
        var material = model.GetRequireComponent<WeaponMaterialController>();
        material.Setup(WeaponId.Bomb);
        material.UpdateMaterial();
        // OnCreated has deactivated this object, so the search must include inactive children.
        _indicator = model.GetComponentInChildren<BombIndicator>(inactive: true)!;
        _indicator.Init();

        _explosion = Clone(extended.ExplosionParticle, Transform).GetRequireComponent<ParticleEffect>();
        _explosion.Transform.LocalPosition = extended.ExplosionParticleOffset;
        _explosion.SceneObject.SetActive(false);

        _detonatedSound = new OneShotSoundPlayer(sounds.DetonatedEvent);
        _defusedSound = new OneShotSoundPlayer(sounds.DefusedEvent);
        _beepSound = new BeepSoundPlayer(sounds.BeepSoundEvent);

        AddComponent<BoxCollider>();
        SceneObject.Layer = Layers.Weapon;
        _occlusion = AddComponent<ObjectOcclusionController>();
        _occlusion.Init();
    }

    /// <param name="yaw">In degrees.</param>
    /// <param name="timestamp">When it was planted, by the room's clock. So players who join later see the same countdown.</param>
    public void Plant(Vector3 point, float yaw, double timestamp, Action onBeep)
    {
        if (IsPlanted)
            throw new InvalidOperationException("Bomb already has been planted!");
        Transform.Position = point + _extendedParameters.BombOffset;
        Transform.EulerAngles = _extendedParameters.BombRotation with { Y = yaw };
        BombTransform = Transform;
        (PlantTimestamp, PlantTime) = (timestamp, BombManager.LocalTimeOf(timestamp));
        (_beepStep, _onBeep, IsPlanted) = (0, onBeep, true);
        SceneObject.SetActive(true);
        // Undoes the hiding by Explode in an earlier round.
        LodGroup.SetVisible(true);
        // PlayFinalClip switches the component off, so each round has to switch it on again.
        Enabled = true;
        _indicator.Flare = _extendedParameters.PlantedIndicatorFlare;
        OcclusionControl.Instance.RegisterOccludee(_occlusion);
        _occlusion.EnableOcclusion(now: true);
        _log.Info($"Bomb has been planted plantTime={timestamp}, time={PhotonNetwork.time}, remainingTime={GetRemainingTime()}");
    }

    public void Defuse()
    {
        IsDefused = true;
        _indicator.TurnOff();
        _defusedSound.Play(Transform.Position);
        _beepSound.Stop();
    }

    /// <param name="isOver">Whether it exploded before this client joined or returned. Then the bomb just disappears.</param>
    public void Explode(bool isOver)
    {
        IsDetonated = true;
        _indicator.TurnOff();
        // Hides only the meshes. The object stays active because the explosion effect still has to
        // play on it.
        LodGroup.SetVisible(false);
        _beepSound.Stop();
        if (isOver)
            return;
        _explosion.SceneObject.SetActive(true);
        _explosion.Play();
        _detonatedSound.Play(Transform.Position);
    }

    /// <summary>Resets the bomb for the next round.</summary>
    public void ResetBomb()
    {
        _explosion.Stop();
        _explosion.SceneObject.SetActive(false);
        SceneObject.SetActive(false);
        IsPlanted = IsDetonated = IsDefused = false;
        (_nextBeepIn, _onBeep) = (0, null);
        _indicator.TurnOff();
        // A OneShotSoundPlayer ignores Play while it holds a sound, so without this the next
        // round's explosion or defusal would be silent.
        StopSounds();
        _occlusion.ResetOcclusion();
        OcclusionControl.Instance.UnregisterOccludee(_occlusion);
    }

    protected override void OnDestroyed() => StopSounds();

    private void StopSounds()
    {
        _beepSound.Stop();
        _detonatedSound.Stop();
        _defusedSound.Stop();
    }

    /// <summary>In seconds.</summary>
    public float GetRemainingTime() => _bombParameters.DetonationDuration - (Time.Now - PlantTime);

    protected override void OnFrame()
    {
        if (IsDetonated || IsDefused)
            return;
        var remaining = GetRemainingTime();
        // Checked before the beep timer, so the final clip cuts off a running interval. A player
        // who joins this late gets the clip without any beeps before it.
        if (remaining <= _extendedParameters.FinalClipTime)
        {
            PlayFinalClip();
            return;
        }
        // The frame that uses up the interval still returns, and the beep follows one frame later.
        // With an interval of 1 and frames of 0.4 seconds, the timer goes 0.6, 0.2, -0.2, and the
        // fourth frame beeps.
        if (_nextBeepIn > 0)
        {
            _nextBeepIn -= Time.Delta;
            return;
        }
        _nextBeepIn = GetBeepInterval(remaining);
        Beep(_nextBeepIn);
    }

    /// <summary>
    /// Runs once per planting, because it disables the component and with it OnFrame. Listeners get
    /// no beep event for it.
    /// </summary>
    private void PlayFinalClip()
    {
        _indicator.Flare = _extendedParameters.DetonatedIndicatorFlare;
        _indicator.Flash(float.MaxValue, _extendedParameters.PlantedIndicatorBrightness, repeat: false);
        _beepSound.Play(BombSoundParameters.FinalElementIndex, Transform.Position);
        Enabled = false;
    }

    private float GetBeepInterval(float remaining)
    {
        var steps = _extendedParameters.BeepSteps;
        // The loop below stops at the last index, so this applies only to an empty array.
        if (_beepStep >= steps.Length)
            return 0;
        // Expects steps in order of falling Time; the Time of the first is never read. With times
        // 40, 20 and 10 and 15 seconds left, it moves to index 1, since 15 is below 20 but not
        // below 10. The loop can pass several steps in one call, which a late joiner needs.
        while (_beepStep + 1 < steps.Length && remaining < steps[_beepStep + 1].Time)
            _beepStep++;
        return steps[_beepStep].Interval;
    }

    private void Beep(float interval)
    {
        _beepSound.Play(_beepStep, Transform.Position);
        _indicator.Flash(interval, _extendedParameters.PlantedIndicatorBrightness, repeat: false);
        _onBeep?.Invoke();
    }
}
