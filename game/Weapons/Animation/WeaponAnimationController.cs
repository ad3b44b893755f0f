using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Weapons;

/// <summary>
/// Animates a weapon together with the hands that hold it. The state of the hands selects the weapon's animation and its time. A weapon
/// never starts an animation by itself.
/// </summary>
public sealed class WeaponAnimationController : Inventory.Controller
{
    private static readonly int _viewType = Animator.Hash("ViewType");

    private static readonly (WeaponPart Part, Func<WeaponAnimationParameters, string> Name)[] _names =
    [
        (WeaponPart.Magazine1, p => p.magazine1AnimationName),
        (WeaponPart.Magazine2, p => p.magazine2AnimationName),
        (WeaponPart.Magazine3, p => p.magazine3AnimationName),
        (WeaponPart.Gunlock1, p => p.gunlock1AnimationName),
        (WeaponPart.Gunlock2, p => p.gunlock2AnimationName),
        (WeaponPart.Sight, p => p.sightAnimationName),
        (WeaponPart.CollimatorSight, p => p.collimatorSightAnimationName),
        (WeaponPart.SightLense, p => p.sightLenseAnimationName),
        (WeaponPart.SightReticle, p => p.sightReticleAnimationName),
        (WeaponPart.Cartridge1, p => p.cartridge1AnimationName),
        (WeaponPart.Cartridge2, p => p.cartridge2AnimationName),
    ];

    private WeaponAnimationParameters _parameters = null!;
    private WeaponAnimationClip? _currentClip;
    private Animator _animator = null!;
    private Animator? _leftHand;
    private Animator? _rightHand;
    private bool _isAnimating;
    private float _recoilStart;

    public WeaponAnimationEventController EventController { get; private set; } = null!;

    public override void Initialize(WeaponSetup setup)
    {
        base.Initialize(setup);
        _parameters = setup.AnimationParameters;
        foreach (var (part, name) in _names)
            if (name(_parameters).Length > 0 && WeaponMap.GetPart(part) is { } o)
                o.Name = name(_parameters);
        _animator = AddComponent<Animator>();
        _animator.Graph = _parameters.animatorController;
        EventController = this.GetRequireComponent<WeaponAnimationEventController>();
    }

    public override void SetBipedMap(BipedMap bipedMap)
    {
        base.SetBipedMap(bipedMap);
        TakeHands();
    }

    public override void Take()
    {
        base.Take();
        TakeHands();
    }

    public override void Deactivate()
    {
        base.Deactivate();
        _recoilStart = 0;
        (_leftHand, _rightHand) = (null, null);
        EventController.Reset();
    }

    private void TakeHands()
    {
        _leftHand = AnimatorOf(BipedMap.LeftHand, _parameters.lHandAnimatorController);
        _rightHand = AnimatorOf(BipedMap.RightHand, _parameters.rHandAnimatorController);
        EventController.Reset();
    }

    /// <summary>Returns the animator of a hand, or null if the hand is animated together with the arm.</summary>
    private static Animator? AnimatorOf(Transform? hand, AnimatorGraph? graph)
    {
        if (hand == null || graph == null)
            return null;
        var animator = hand.SceneObject.GetOrAdd<Animator>();
        animator.Graph = graph;
        return animator;
    }

    /// <summary>Turns the weapon's animation on or off. It is off while the player does not hold the weapon.</summary>
    public void SetAnimating(bool active)
    {
        _isAnimating = active;
        _animator.Enabled = active;
        EventController.Reset();
    }

    public void SetVisible(bool visible) => SetAnimating(visible);

    /// <param name="stateHash">The state of the hands' animator.</param>
    /// <param name="normalizedTime">The progress of that state; 1 is its whole length.</param>
    /// <param name="playAnimation">Whether the weapon is visible.</param>
    /// <param name="live">Whether this client controls the hands. Otherwise they follow another client's snapshots.</param>
    public void Play(int stateHash, float normalizedTime, bool playAnimation, float deltaTime, float time, bool live)
    {
        if (!_isAnimating)
            return;
        _currentClip = FindClip(stateHash);
        if (_currentClip == null)
            return;
        if (playAnimation)
        {
            _animator.SetFloat(_viewType, IsFps ? 0 : 1);
            var move = _currentClip.targetAnimationStateNameHash;
            _animator.Play(move, 0, normalizedTime);
            if (live)
                _animator.Evaluate(0);
            PlayHand(_leftHand, move, normalizedTime);
            PlayHand(_rightHand, move, normalizedTime);
        }
        if (live)
            EventController.ProcessClip(_currentClip, normalizedTime, deltaTime, time, skipRecording: false);
    }

    private static void PlayHand(Animator? hand, int move, float normalizedTime)
    {
        if (hand != null)
            hand.Play(move, 0, normalizedTime);
    }

    public WeaponAnimationClip? FindClip(int stateHash)
    {
        if (_currentClip != null && IsFor(_currentClip, stateHash))
            return _currentClip;
        foreach (var clip in _parameters.animationClipList)
            if (IsFor(clip, stateHash))
                return clip;
        return null;
    }

    private static bool IsFor(WeaponAnimationClip clip, int stateHash) =>
        clip.sourceAnimationStateNameHashList is [var first, ..] && first == stateHash;

    /// <param name="time">By the clock of the player who holds the weapon. The same is true of the other methods.</param>
    public void StartRecoil(float time) => _recoilStart = time;

    public float GetRecoilProgress(float time)
    {
        var (recoil, elapsed) = (_parameters.RecoilAnimation, time - _recoilStart);
        return (elapsed + recoil.BlendOffset) * Math.Clamp(elapsed / recoil.BlendDuration, 0, 1) / recoil.Duration;
    }

    /// <summary>How far the player's body currently moves back from the last shot.</summary>
    public float EvaluateRecoilCurve(float time) => _parameters.RecoilAnimation.AnimationProgressCurve.Evaluate(GetRecoilProgress(time));

    public TimedEventMessage<BytePayload>[] TakeOutgoingEvents() => EventController.TakeOutgoingEvents();

    public void ReceiveEvents(TimedEventMessage<BytePayload>[] events) => EventController.ReceiveEvents(events);

    public void UpdateEvents(float time) => EventController.UpdateEvents(time);
}
