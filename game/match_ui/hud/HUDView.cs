/*
 * Gathers the pieces below it once, inactive ones included, then hands them each change of player
 * through SetPlayer and, while there is a player, each frame through UpdateView. Pieces are called
 * in the order in which they were added.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Controls;

/// <summary>What a match shows over the picture: tells its pieces whom they show, and is gone while there is nobody.</summary>
public sealed class HUDView : View
{
    [Field]
    public CanvasGroup LayerOpacityGroup = null!;

    private readonly List<IHudComponent> _components = [];
    private PlayerController? _player;

    protected override void OnCreated()
    {
        foreach (var piece in GetComponentsInChildren<IHudComponent>(inactive: true))
            AddComponent(piece);
    }

    public void AddComponent(IHudComponent component)
    {
        // A piece added while a player is watched gets UpdateView from then on, but SetPlayer only
        // at the next call.
        _components.Add(component);
        component.Initialize();
    }

    public void SetPlayer(PlayerController? player)
    {
        _player = player != null ? player : null;
        foreach (var component in _components)
            component.SetPlayer(_player);
        LayerOpacityGroup.Alpha = _player != null ? 1 : 0;
    }

    protected override void OnFrame()
    {
        if (_player == null)
            return;
        foreach (var component in _components)
            component.UpdateView(_player);
    }
}
