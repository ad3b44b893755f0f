using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows a key at the beginning of each life and disappears after a while.</summary>
public sealed class KeyTile : CanvasPart, IHudComponent
{
    private const float ShownFor = 6;
    private const float FadeTime = 0.5f;

    private CanvasGroup _group = null!;
    private float _shownAt;

    public void Initialize() => _group = SceneObject.GetOrAdd<CanvasGroup>();

    public void SetPlayer(PlayerController? player)
    {
        _shownAt = Time.Now;
        _group.Alpha = 1;
    }

    public void UpdateView(PlayerController player) => _group.Alpha = Math.Clamp(1 - (Time.Now - _shownAt - ShownFor) / FadeTime, 0, 1);
}
