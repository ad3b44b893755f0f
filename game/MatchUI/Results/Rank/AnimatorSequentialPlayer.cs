/*
 * Starts a configured list of widget animations by their delays and tracks which have ended. Play
 * picks the first item that still has an animator, OnFrame starts items as their delays run out,
 * and Begin fires the sound, the action and a PlayWidget routine for one item. That routine clears
 * the item's Animator when the animation is over, and Play and OnFrame read this null as the sign
 * of a finished widget. Signs have to be set before an item starts, because Begin and PlayWidget
 * read them then.
 */
namespace Korvanth.Vashmere.Game.UI.Final;

/// <summary>A widget and when its animation starts.</summary>
public sealed class SequenceItem
{
    [Field]
    private Animator? _animator;

    /// <summary>The delay after the previous widget, in seconds.</summary>
    [Field]
    private float _delayBeforePlay;

    [Field]
    private string _triggerName = "Show";

    [Field]
    private FinalRankAnimationType _soundEvent;

    [Field]
    private AnimationEventExecute? _animationEventExecute;

    /// <summary>The animator, or null when it has finished.</summary>
    public Animator? Animator
    {
        get => _animator;
        internal set => _animator = value;
    }

    public float DelayBeforePlay => _delayBeforePlay;
    public string TriggerName => _triggerName;
    public FinalRankAnimationType SoundEvent => _soundEvent;
    public AnimationEventExecute? AnimationEventExecute => _animationEventExecute;
    /// <summary>
    /// Set when the item starts. Play clears it for unfinished items, so an interrupted widget
    /// starts again, while a finished one keeps it and is passed over.
    /// </summary>
    public bool IsTriggered { get; set; }

    /// <summary>Whether it shows a gain (1), a loss (-1) or neither (0).</summary>
    public int MmrSign { get; set; }
}

/// <summary>Animates widgets one after the other. After an interruption it continues with those that have not finished.</summary>
public sealed class AnimatorSequentialPlayer : Component
{
    private const string ExitState = "ExitState";

    private static readonly int _default = Animator.Hash("Default");
    private static readonly int _isNegative = Animator.Hash("IsNegative");

    [Field]
    private FinalRankAnimationSoundEvent _finalRankAnimationSoundEvent = null!;

    [Field]
    private SequenceItem[] _sequence = [];

    private float _startTime;
    private int _currentIndex;

    public bool IsPlaying { get; private set; }

    /// <summary>Whether all widgets have finished.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>The total delay of the widgets that have started, in seconds.</summary>
    private float _accumulatedDelay;

    public void Reset()
    {
        IsPlaying = IsFinished = false;
        _accumulatedDelay = _currentIndex = 0;
        foreach (var item in _sequence)
        {
            item.IsTriggered = false;
            item.Animator.IfAlive()?.SetTrigger(_default);
        }
    }

    public void Play()
    {
        (IsPlaying, IsFinished, _startTime) = (true, false, Time.Now);
        foreach (var item in _sequence)
            if (item.Animator != null)
                item.IsTriggered = false;
        _currentIndex = Array.FindIndex(_sequence, item => item.Animator != null);
        if (_currentIndex < 0)
            _currentIndex = _sequence.Length;
    }

    /// <summary>
    /// The summed delay is cleared because the next Play takes a new start time. With the old sum
    /// the remaining widgets would start too late.
    /// </summary>
    public void Pause() => (IsPlaying, _accumulatedDelay) = (false, 0);

    /// <summary>
    /// Matches by animator, so it has to run while the item still has one; an unknown widget
    /// changes nothing. Only the sign of the number matters, so a whole rating change such as -25
    /// acts like -1.
    /// </summary>
    public void SetNegativeEffect(Animator widget, int mmrSign)
    {
        foreach (var item in _sequence)
            if (item.Animator == widget)
                item.MmrSign = mmrSign;
    }

    protected override void OnFrame()
    {
        if (!IsPlaying)
        {
            // Playing ends when the last widget has started, but its animation still runs, so
            // completion is checked here until no animator is left.
            IsFinished = Array.TrueForAll(_sequence, item => item.Animator == null);
            return;
        }
        for (var i = _currentIndex; i < _sequence.Length; i++)
        {
            var item = _sequence[i];
            // With three delays of 0.3 seconds the widgets start about 0.3, 0.6 and 0.9 seconds
            // after Play. The loop goes on after a start, so one long frame can start several.
            if (_accumulatedDelay + item.DelayBeforePlay > Time.Now - _startTime)
                break;
            if (item.IsTriggered)
                continue;
            _currentIndex = i;
            _accumulatedDelay += item.DelayBeforePlay;
            Begin(item);
        }
        // Keep playing until the last widget has started.
        IsPlaying = !Array.TrueForAll(_sequence, item => item.IsTriggered);
    }

    private void Begin(SequenceItem item)
    {
        item.IsTriggered = true;
        StartRoutine(PlayWidget(item));
        // A hidden widget makes no sound, but its action below still runs.
        if (item.Animator is { SceneObject.Active: true })
            _finalRankAnimationSoundEvent.PlaySequenceSound(item.SoundEvent, item.MmrSign);
        item.AnimationEventExecute.IfAlive()?.ExecuteAction?.Invoke();
    }

    private static IEnumerator PlayWidget(SequenceItem item)
    {
        var animator = item.Animator;
        if (animator == null)
            yield break;
        animator.SetBool(_isNegative, item.MmrSign < 0);
        animator.SetTrigger(item.TriggerName);
        // At least one frame passes before the state is checked. An inactive or destroyed widget
        // also ends the wait, so hidden rounds do not hold up the sequence.
        do yield return null;
        while (animator != null && animator.SceneObject.Active && !animator.GetState(0).IsName(ExitState));
        item.Animator = null;
        if (animator != null)
            Destroy(animator);
    }
}
