namespace Korvanth.Vashmere.UI;

/// <summary>A part of a screen that stays active while it is hidden, because its closing animation moves it out of view.</summary>
public abstract class FrameController : Controller
{
    protected override void SetAlpha(bool visible) => CanvasGroup!.Alpha = 1;

    protected override void ApplyActivation(bool visible, bool initial)
    {
        if (initial)
            SceneObject.SetActive(false);
        else if (visible)
            SceneObject.SetActive(true);
    }

    public override void OnAnimationClose() { }

    /// <summary>Closes the frame without its animation.</summary>
    public void CloseAndDeactivate()
    {
        Close();
        SceneObject.SetActive(false);
    }
}
