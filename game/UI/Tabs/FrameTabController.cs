namespace Korvanth.Vashmere.UI;

/// <summary>A page inside of a screen. Unlike other pages it can exist several times, and it stays active while it is hidden.</summary>
public abstract class FrameTabController : TabController<FrameTabController>
{
    protected override void AddCanvas() { }

    protected override void RegisterInstance() { }

    protected override void SetAlpha(bool visible) => CanvasGroup!.Alpha = 1;

    protected override void ApplyActivation(bool visible, bool initial)
    {
        if (initial)
            SceneObject.SetActive(false);
        else if (visible)
            SceneObject.SetActive(true);
    }

    public override void OnAnimationClose() { }
}
