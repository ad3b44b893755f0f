namespace Korvanth.Vashmere.UI;

/// <summary>A full-screen popup with a scene of its own. While it is open, that scene's sky and light are used.</summary>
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
        // The menu itself is being destroyed.
        if (_mainCanvas == null)
            return;
        Scenes.Active = visible ? SceneObject.Scene : _mainCanvas.SceneObject.Scene;
        _mainCanvas.SceneObject.SetActive(!visible);
    }
}
