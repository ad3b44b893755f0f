using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>A button of the match that is shown only when it is of use. While it is hidden it still takes fingers.</summary>
public abstract class ControlButton : InteractableButton, IHudComponent
{
    private CanvasGroup _canvasGroup = null!;

    public bool IsShown { get; private set; }

    public void Initialize()
    {
        _canvasGroup = this.GetOrAdd<CanvasGroup>();
        OnInitialize();
    }

    protected abstract void OnInitialize();

    public abstract void SetPlayer(PlayerController? player);

    public abstract void UpdateView(PlayerController player);

    public virtual void SetShown(bool shown)
    {
        IsShown = shown;
        _canvasGroup.Alpha = shown ? 1 : 0;
    }
}
