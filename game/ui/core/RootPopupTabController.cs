namespace Korvanth.Vashmere.UI;

/// <summary>A full-screen popup that lives in a scene of its own, whose sky and light are seen while it is open.</summary>
public abstract class RootPopupTabController<T> : PopupTabController<T>
    where T : RootPopupTabController<T>
{
    private Canvas _mainCanvas = null!;
    private bool? _isShown;

    protected override void SetupCanvasGroup() { }

    protected override void AddCanvas() { }

    public override void Initialize()
    {
        base.Initialize();
        _mainCanvas = CanvasLookup.FindSceneCanvas();
    }

    public override void SetVisible(bool visible)
    {
        if (_isShown == visible)
            return;
        bool initial = _isShown == null;
        _isShown = visible;
        SceneObject.SetActive(visible);
        if (!initial)
            SwitchScene(visible);
    }

    protected virtual void SwitchScene(bool visible)
    {
        RootPopup.Current = visible ? this : null;
        // The menu as a whole is being left.
        if (_mainCanvas == null)
            return;
        Scenes.Active = visible ? SceneObject.Scene : _mainCanvas.SceneObject.Scene;
        _mainCanvas.SceneObject.SetActive(!visible);
    }
}
