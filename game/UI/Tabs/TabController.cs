namespace Korvanth.Vashmere.UI;

/// <summary>A page of the menu. Each concrete class has one instance, which can be opened from anywhere.</summary>
/// <typeparam name="T">The concrete class itself.</typeparam>
public abstract class TabController<T> : Controller, ITabController
    where T : TabController<T>
{
    private static readonly Log _log = Log.GetLogger(typeof(T));
    private static readonly PerApp<T?> _instance = new();
    private static readonly int _openRightTrigger = Animator.Hash("open_right");
    private static readonly int _openLeftTrigger = Animator.Hash("open_left");

    public virtual event Action? NotificationCountChanged;

    public static T? Instance => _instance.Value == null ? null : _instance.Value;

    protected TabBar? TabBar { get; private set; }

    public virtual int NotificationCount => 0;

    public virtual void SetTabBar(TabBar tabBar) => TabBar = tabBar;

    public override void Initialize()
    {
        if (Instance != null)
            throw new InvalidOperationException("Instance already initialized, duplicate controller?");
        base.Initialize();
    }

    protected override void OnInitialize()
    {
        AddCanvas();
        base.OnInitialize();
        RegisterInstance();
    }

    /// <summary>Gives the tab a canvas of its own, so that a change redraws only this tab.</summary>
    protected virtual void AddCanvas() => GetOrAdd<Canvas>();

    protected virtual void RegisterInstance() => _instance.Value = (T)this;

    public virtual void CanClose(Action<bool> canClose) => canClose(true);

    /// <summary>Returns an action that opens the tab if necessary and then runs the handler. Notifications use it.</summary>
    public Action RequestToOpen(Action handler) =>
        () =>
        {
            if (IsOpened)
                handler();
            else
                TabBar!.Select(this, handler);
        };

    protected override void ApplyActivation(bool visible, bool initial)
    {
        // If the parent is inactive, no closing animation can play that would deactivate the tab.
        if (initial)
            SceneObject.SetActive(false);
        else if (visible)
            SceneObject.SetActive(true);
        else if (IsOpened && !SceneObject.Active)
            SceneObject.SetActive(false);
    }

    protected override void OnDisabled()
    {
        // Deactivate a closed tab, so that it stays hidden when its parent is activated again.
        if (IsInitialized && !IsOpened)
            SceneObject.SetActive(false);
    }

    protected override void PlayVisibilityAnimation(bool visible, bool initial)
    {
        if (initial)
            return;
        RestartAnimator();
        if (!visible)
        {
            foreach (var trigger in new[] { OpenTrigger, _openRightTrigger, _openLeftTrigger })
                Animator!.ResetTrigger(trigger);
            Animator!.SetTrigger(CloseTrigger);
            return;
        }
        int before = TabBar == null ? TabBar.NoneTab : TabBar.PreviousIndex;
        Animator!.SetTrigger(
            before == TabBar.NoneTab ? OpenTrigger
            : before < TabBar!.CurrentIndex ? _openRightTrigger
            : _openLeftTrigger
        );
    }

    protected virtual void RaiseNotificationCountChanged() => NotificationCountChanged?.Invoke();

    public override void Deinitialize()
    {
        base.Deinitialize();
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
        NotificationCountChanged = null;
        _log.Info("OnFinalize " + Name);
    }
}
