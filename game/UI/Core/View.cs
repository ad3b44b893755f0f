namespace Korvanth.Vashmere.UI;

/// <summary>A part of a screen that can be shown and hidden. It is visible while its object is active.</summary>
public class View : Component
{
    /// <summary>Raised after the view was shown or hidden. It is not raised if nothing has changed.</summary>
    public event Action<bool>? VisibilityChanged;

    public virtual bool IsVisible => SceneObject.ActiveSelf;

    public virtual void Show()
    {
        if (IsVisible)
            return;
        SceneObject.SetActive(true);
        OnVisibilityChanged(true);
    }

    public virtual void Hide()
    {
        if (!IsVisible)
            return;
        SceneObject.SetActive(false);
        OnVisibilityChanged(false);
    }

    public virtual void SetVisible(bool visible)
    {
        if (visible)
            Show();
        else
            Hide();
    }

    protected virtual void OnVisibilityChanged(bool visible) => VisibilityChanged?.Invoke(visible);
}
