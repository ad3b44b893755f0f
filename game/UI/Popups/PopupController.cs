namespace Korvanth.Vashmere.UI;

/// <summary>A popup over the current screen. While it is open, the back button of the screen below is disabled.</summary>
public abstract class PopupController : Controller, IHasCloseButton, IPointerClick, IPointerGround
{
    [Field]
    private CloseButton? _closeButton;

    [Field]
    private bool _blur;

    [Field]
    private PopupType _type = PopupType.NotFullscreen;

    [Field]
    private bool _worldPositionStays;

    [Field]
    private bool _playFadeInSound;

    /// <summary>The tint of the blurred background. It is as dark as the background of other popups.</summary>
    private static readonly Color _blurredColor = new(0.42f, 0.42f, 0.44f);

    private BlurImage? _blurImage;
    private Transform? _container;
    private CloseButton? _borrowedBackButton;
    private CanvasGroup? _parentCanvasGroup;
    private Routine? _covering;

    public virtual CloseButton? CloseButton => _closeButton;

    /// <summary>Catches clicks on the popup's content, because clicks beside it close the popup.</summary>
    private sealed class MainContent : Component, IPointerClick, IPointerGround
    {
        public void OnPointerClick(PointerEvent e) { }
    }

    protected override void OnInitialize()
    {
        AddCanvas();
        base.OnInitialize();
        if (_blur)
            BlurBehind();
        if (_closeButton == null)
            return;
        _closeButton.ClickAction = CloseFromButton;
        if (_type != PopupType.NotFullscreen)
            return;
        var content = Transform.Find("Content") ?? (Transform.ChildCount > 0 ? Transform.GetChild(0) : null);
        if (content != null)
            content.AddComponent<MainContent>();
    }

    protected virtual BlurProfile BlurProfile => ResourceLoader.Load<BlurProfile>("Settings/BlurUI");

    private void BlurBehind()
    {
        _blurImage = AddComponent<BlurImage>();
        _blurImage.Initialize(Camera.Main!, BlurProfile);
        this.GetRequireComponent<RawImage>().Color = _blurredColor;
    }

    protected virtual void AddCanvas() => GetOrAdd<Canvas>();

    protected override void SetupCanvasGroup()
    {
        base.SetupCanvasGroup();
        var groups = GetComponentsInParents<CanvasGroup>(inactive: true);
        if (groups.Length > 1)
        {
            _parentCanvasGroup = groups[^2];
            _container = _parentCanvasGroup.Transform;
        }
        else
            _container = CanvasLookup.FindParentCanvas(Transform)?.Transform;
        // If there is only one group above, the group found is the popup's own. The popup then stays where it is.
        if (_container == Transform)
            (_container, _parentCanvasGroup) = (Transform.Parent, null);
        CanvasGroup!.IgnoreParents = true;
    }

    public override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        if (_type != PopupType.Fullscreen || _parentCanvasGroup == null)
            return;
        StopRoutine(_covering);
        if (visible && Animator is { Running: true })
            _covering = StartRoutine(CoverScreenBelow());
        else
            _parentCanvasGroup.Alpha = visible ? 0 : 1;
    }

    /// <summary>Hides the screen below as soon as this one has faded in. Before, players would see through both.</summary>
    private IEnumerator CoverScreenBelow()
    {
        do yield return Wait.FrameEnd;
        while (CanvasGroup!.Alpha < 1);
        _parentCanvasGroup!.Alpha = 0;
    }

    protected override void ApplyActivation(bool visible, bool initial)
    {
        // A popup with a closing animation stays active until the animation has ended.
        if (initial)
            SceneObject.SetActive(false);
        else if (visible || Animator == null)
            SceneObject.SetActive(visible);
    }

    protected override void OnDisabled()
    {
        if (IsInitialized && !IsOpened)
            SceneObject.SetActive(false);
    }

    public override void Open()
    {
        if (_borrowedBackButton == null && TabBar.RootTab != null)
            Borrow(TabBar.RootTab.TopOverlay?.CloseButton);
        if (!IsInitialized)
            Initialize();
        // Blur the background now, because the popup itself is not visible yet at the end of this frame.
        if (_blurImage != null)
            _blurImage.Blur();
        base.Open();
        if (_container != null)
        {
            Transform.SetParent(_container, _worldPositionStays);
            Transform.SetLast();
        }
        if (_playFadeInSound)
            SoundManager.Instance.PlayDialogFadeIn();
    }

    /// <summary>Opens the popup from a screen that is not the top overlay of the root tab bar.</summary>
    public virtual void OpenFrom(IHasCloseButton? owner)
    {
        Borrow(owner?.CloseButton);
        Open();
    }

    private void Borrow(CloseButton? button)
    {
        if (button == null)
            return;
        _borrowedBackButton = button;
        button.AddBlocker(this);
    }

    protected override void OnOpen() { }

    public override void Close()
    {
        base.Close();
        if (_borrowedBackButton != null)
            _borrowedBackButton.RemoveBlocker(this);
        _borrowedBackButton = null;
    }

    protected override void OnClose() { }

    public virtual void CloseFromButton() => Close();

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (_closeButton == null || _type != PopupType.NotFullscreen)
            return;
        Close();
        SoundManager.Instance.PlayClose();
    }
}
