namespace Korvanth.Vashmere.UI;

/// <summary>A frame that stays switched on while it is hidden: its closing animation takes it out of view.</summary>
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

    /// <summary>Drops the frame without its closing animation.</summary>
    public void CloseAndDeactivate()
    {
        Close();
        SceneObject.SetActive(false);
    }
}
