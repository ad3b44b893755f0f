namespace Korvanth.Vashmere.UI;

/// <summary>An inner page that may exist many times and stays switched on while it is hidden.</summary>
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
