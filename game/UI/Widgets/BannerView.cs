using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Common;

/// <summary>A banner that hides itself after some seconds.</summary>
public abstract class BannerView : View
{
    /// <summary>How long the banner stays visible, in seconds.</summary>
    [Field]
    private float _animationDuration = 4;

    private Routine? _hiding;

    /// <summary>Restarts the time if the banner is already visible.</summary>
    public override void Show()
    {
        Hide();
        base.Show();
        Transform.SetLast();
        // Use the runner, because the menu around the banner may be hidden meanwhile.
        _hiding = CoroutineRunner.Instance.StartRoutine(HideLater());
    }

    public override void Hide()
    {
        StopHiding();
        base.Hide();
    }

    protected override void OnDestroyed() => StopHiding();

    private void StopHiding()
    {
        StopRoutine(_hiding);
        _hiding = null;
    }

    private IEnumerator HideLater()
    {
        yield return new WaitSeconds(_animationDuration);
        _hiding = null;
        Hide();
    }
}
