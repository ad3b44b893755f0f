using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Controls;

/// <summary>A touch button that is only shown when the player can use it. It reacts to fingers even while it is hidden.</summary>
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
