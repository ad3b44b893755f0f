/*
 * Draws the chosen players' character renderers once more with a highlight material whenever the
 * camera is about to render. OnCreated subscribes Draw to the camera's event and OnDestroyed
 * unsubscribes it, so the camera doesn't call a destroyed effect.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Cameras;

/// <summary>Highlights players on the camera's picture, even through walls.</summary>
public sealed class HighlightEffect : Component
{
    private Camera _camera = null!;
    private Material _material = null!;

    public PlayerController? Target { get; set; }

    /// <summary>Selects additional players to highlight.</summary>
    public Func<PlayerController, bool>? Filter { get; set; }

    protected override void OnCreated()
    {
        _camera = this.GetRequireComponent<Camera>();
        _material = ResourceLoader.Load<Material>("Camera/Highlight");
        _camera.BeforeRender += Draw;
    }

    protected override void OnDestroyed() => _camera.BeforeRender -= Draw;

    private void Draw()
    {
        if (Target != null)
            Draw(Target);
        // Without a filter, Target alone is highlighted.
        if (Filter == null)
            return;
        foreach (var player in PlayerManager.Instance.Players)
            if (Filter(player))
                Draw(player);
    }

    private void Draw(PlayerController player)
    {
        // Applies to Target as well: a player who is occluded or whose character renderer is
        // disabled gets no highlight.
        if (player.Occlusion.State == OcclusionState.Visible && player.CharacterLodGroup.Renderer.Enabled)
            _camera.DrawExtra(player.CharacterLodGroup.Renderer, _material);
    }
}
