using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Controls;

/// <summary>A component of the display that can fade. While it is hidden, it still gets every frame and can show itself again.</summary>
public abstract class HudComponentView : View, IHudComponent
{
    private CanvasGroup _canvasGroup = null!;

    public bool IsShown { get; private set; }

    public virtual void Initialize() => _canvasGroup = SceneObject.GetOrAdd<CanvasGroup>();

    public abstract void SetPlayer(PlayerController? player);

    public abstract void UpdateView(PlayerController player);

    protected virtual void SetShown(bool shown)
    {
        _canvasGroup.Alpha = shown ? 1 : 0;
        IsShown = shown;
    }
}
