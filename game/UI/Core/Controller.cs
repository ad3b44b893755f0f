namespace Korvanth.Vashmere.UI;

/// <summary>The base of all screens. A screen is created once, and can then be opened and closed any number of times.</summary>
public abstract class Controller : Component, IController
{
    protected static readonly int OpenTrigger = Animator.Hash("open");
    protected static readonly int CloseTrigger = Animator.Hash("close");

    private static readonly int _open = Animator.Hash("Open");

    private enum VisibilityState
    {
        None,
        Shown,
        Hidden,
    }

    [Field]
    private AnimatorGraph? _animatorController;

    private VisibilityState _visibilityState;

    /// <summary>Raised after the screen was opened or closed, with the new value of <see cref="IsOpened"/>.</summary>
    public virtual event Action<bool>? VisibilityChanged;

    public bool IsInitialized { get; private set; }
    public bool IsOpened { get; private set; }

    protected CanvasGroup? CanvasGroup { get; private set; }
    protected Animator? Animator { get; private set; }

    /// <summary>True if the screen receives clicks. Its close button reacts to Escape only then.</summary>
    public virtual bool IsVisible => CanvasGroup == null || CanvasGroup.BlocksPointer;

    public virtual void Initialize()
    {
        if (IsInitialized)
            throw new InvalidOperationException($"{Name} already initialized");
        SceneObject.SetActive(true);
        OnInitialize();
        SetVisible(false);
        IsInitialized = true;
    }

    protected virtual void OnInitialize()
    {
        SetupCanvasGroup();
        SetupAnimator();
        QuitHandler.Instance.Listeners.Add(() => Shutdown());
    }

    protected virtual void SetupCanvasGroup()
    {
        CanvasGroup = GetOrAdd<CanvasGroup>();
        (CanvasGroup.IgnoreParents, CanvasGroup.BlocksPointer, CanvasGroup.Interactable) = (false, false, true);
    }

    protected virtual void SetupAnimator()
    {
        if (GetComponent<Animator>() != null)
            throw new InvalidOperationException("Animator already bind");
        if (_animatorController == null)
            return;
        Animator = AddComponent<Animator>();
        Animator.Graph = _animatorController;
        Animator.KeepState = true;
    }

    /// <summary>Shows or hides the screen without opening or closing it.</summary>
    public virtual void SetVisible(bool visible)
    {
        var state = visible ? VisibilityState.Shown : VisibilityState.Hidden;
        if (state == _visibilityState)
            return;
        bool initial = _visibilityState == VisibilityState.None;
        _visibilityState = state;
        if (CanvasGroup == null)
            return;
        CanvasGroup.BlocksPointer = visible;
        ApplyActivation(visible, initial);
        if (Animator != null)
        {
            PlayVisibilityAnimation(visible, initial);
            // The menu may be hidden, and then the animation does not run. Show the screen as fully open when it returns.
            if (visible && !Animator.Running)
                Animator.Play(_open, time: 1);
        }
        else
            SetAlpha(visible);
    }

    protected virtual void SetAlpha(bool visible) => CanvasGroup!.Alpha = visible ? 1 : 0;

    protected virtual void ApplyActivation(bool visible, bool initial) => SceneObject.SetActive(visible);

    protected virtual void PlayVisibilityAnimation(bool visible, bool initial)
    {
        if (initial)
            return;
        RestartAnimator();
        Animator!.SetTrigger(visible ? OpenTrigger : CloseTrigger);
    }

    /// <summary>Resets the animator to the first state of its graph.</summary>
    protected void RestartAnimator() => Animator!.Graph = _animatorController;

    /// <summary>Called by the animator at the end of the closing animation.</summary>
    public virtual void OnAnimationClose()
    {
        if (!IsOpened)
            SceneObject.SetActive(false);
    }

    public virtual void OpenIfClosed()
    {
        if (!IsOpened)
            Open();
    }

    public virtual void Open()
    {
        if (IsOpened)
            throw new InvalidOperationException($"{Name} already opened");
        SetVisible(true);
        OnOpen();
        IsOpened = true;
        RaiseVisibilityChanged();
    }

    protected abstract void OnOpen();

    public virtual void Close()
    {
        if (!IsOpened)
            return;
        OnClose();
        SetVisible(false);
        IsOpened = false;
        RaiseVisibilityChanged();
    }

    protected abstract void OnClose();

    protected override void OnDestroyed() => End();

    /// <summary>Called when the program quits.</summary>
    public virtual void Shutdown() => End();

    /// <summary>Whether an open screen is closed before it ends. A match's screens end together with everything that they would restore.</summary>
    protected virtual bool ClosesAtEnd => true;

    private void End()
    {
        if (IsOpened && ClosesAtEnd)
            Close();
        if (IsInitialized)
            Deinitialize();
    }

    public virtual void Deinitialize()
    {
        VisibilityChanged = null;
        IsInitialized = false;
    }

    protected virtual void RaiseVisibilityChanged() => VisibilityChanged?.Invoke(IsOpened);
}
