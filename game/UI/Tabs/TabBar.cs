namespace Korvanth.Vashmere.UI;

/// <summary>Switches between the tabs of a screen, and manages the overlays that cover the current tab.</summary>
public class TabBar : View
{
    public const int NoneTab = -1;

    private static readonly PerApp<TabBar?> _root = new();

    /// <summary>True for the menu's main tab bar, which overlays and popups use.</summary>
    [Field]
    private bool _rootTab;

    private readonly Dictionary<ITabController, TabButton> _buttons = [];
    private readonly Dictionary<ITabController, int> _indices = [];
    private readonly Dictionary<IOverlayTabController, Action<bool>> _closings = [];
    private int _tabCount;

    public static TabBar? RootTab => _root.Value == null ? null : _root.Value;

    /// <summary>The first tab that was added.</summary>
    public ITabController? DefaultTab { get; private set; }
    public ITabController? CurrentTab { get; private set; }
    public int CurrentIndex { get; private set; } = NoneTab;
    public int PreviousIndex { get; private set; } = NoneTab;

    /// <summary>The open overlays. The last one is on top.</summary>
    public List<IOverlayTabController> Overlays { get; set; } = [];

    public IOverlayTabController? TopOverlay => Overlays.Count > 0 ? Overlays[^1] : null;

    protected override void OnCreated()
    {
        if (!_rootTab)
            return;
        if (RootTab != null)
            throw new InvalidOperationException("RootTab already set");
        _root.Value = this;
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_root.Value, this))
            _root.Value = null;
    }

    public virtual void Add(TabButton button, ITabController controller)
    {
        if (button == null)
            throw new ArgumentNullException(nameof(button));
        ArgumentNullException.ThrowIfNull(controller);
        DefaultTab ??= controller;
        _buttons[controller] = button;
        _indices[controller] = _tabCount++;
        controller.SetTabBar(this);
        controller.Initialize();
        button.SetTabController(controller);
        button.ButtonControl.Clicked += () => Select(controller);
    }

    /// <param name="selectedHandler">Runs after the tab was opened. It does not run if the player stays on the current tab.</param>
    public void Select(ITabController controller, Action? selectedHandler = null)
    {
        ArgumentNullException.ThrowIfNull(controller);
        if (controller == TopOverlay)
            return;
        if (controller == CurrentTab)
        {
            Reselect();
            return;
        }
        if (controller is not IOverlayTabController)
        {
            CloseOverlays();
            if (CurrentTab is { } current)
            {
                current.CanClose(canClose =>
                {
                    if (!canClose)
                    {
                        // An overlay may have covered it.
                        current.SetVisible(true);
                        return;
                    }
                    current.Close();
                    _buttons[current].SetSelected(false);
                    OpenTab(controller);
                    selectedHandler?.Invoke();
                });
                return;
            }
        }
        OpenTab(controller);
        selectedHandler?.Invoke();
    }

    private void Reselect()
    {
        if (Overlays.Count > 0)
        {
            CloseOverlays();
            CurrentTab!.SetVisible(true);
        }
        else
            (CurrentTab as IReselectableTab)?.OnReselected();
    }

    public void SelectDefault() => Select(DefaultTab!);

    private void OpenTab(ITabController controller)
    {
        if (controller is IOverlayTabController overlay)
        {
            OpenOverlay(overlay);
            return;
        }
        PreviousIndex = CurrentIndex;
        CurrentIndex = _indices[controller];
        CurrentTab = controller;
        controller.Open();
        _buttons[controller].SetSelected(true);
    }

    private void OpenOverlay(IOverlayTabController overlay)
    {
        // If the overlay is already open below others, closing those above it is enough.
        if (Overlays.Contains(overlay))
        {
            while (TopOverlay is { } above && above != overlay)
                above.Close();
            return;
        }
        TopOverlay?.SetVisible(false);
        Overlays.Add(overlay);
        overlay.Open();
        _closings[overlay] = _ => OnOverlayClosed(overlay);
        overlay.VisibilityChanged += _closings[overlay];
        CurrentTab?.SetVisible(false);
        HighlightVisiblePage();
    }

    private void OnOverlayClosed(IOverlayTabController closed)
    {
        var wasSeen = closed == TopOverlay;
        Forget(closed);
        Overlays.Remove(closed);
        if (wasSeen)
            ((ITabController?)TopOverlay ?? CurrentTab)?.SetVisible(true);
        HighlightVisiblePage();
    }

    /// <summary>Highlights the button of the visible page. It may be a page that is open over the current tab.</summary>
    private void HighlightVisiblePage()
    {
        var seen = Overlays.FindLast(_buttons.ContainsKey) ?? CurrentTab;
        foreach (var (tab, button) in _buttons)
            button.SetSelected(tab == seen);
    }

    private void Forget(IOverlayTabController overlay)
    {
        if (_closings.Remove(overlay, out var closing))
            overlay.VisibilityChanged -= closing;
    }

    /// <summary>Closes all overlays, but keeps the tab below them hidden.</summary>
    public void CloseOverlays()
    {
        foreach (var overlay in Overlays.ToArray())
        {
            Forget(overlay);
            overlay.Close();
        }
        Overlays.Clear();
        HighlightVisiblePage();
    }

    /// <summary>Closes all overlays and the current tab.</summary>
    public void Deselect()
    {
        CloseOverlays();
        if (CurrentTab is not { } current)
            return;
        current.Close();
        _buttons[current].SetSelected(false);
        CurrentTab = null;
        PreviousIndex = CurrentIndex = NoneTab;
    }

    public void SetTabButtonVisible(ITabController controller, bool visible) => _buttons[controller].SetVisible(visible);

    public bool IsTabButtonVisible(ITabController controller) => _buttons[controller].IsVisible;
}
