using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The heads-up display of a match. Each child is a view that other code finds by its class.</summary>
public sealed class GameHud : Hud<GameHud>
{
    private readonly Dictionary<Type, View> _views = [];
    private readonly List<IPlayerPropertiesListener> _playerPropertyListeners = [];

    public override void Initialize()
    {
        base.Initialize();
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var view = SetUp(Transform.GetChild(i));
            _views[view.GetType()] = view;
            if (view is IPlayerPropertiesListener listener)
                _playerPropertyListeners.Add(listener);
        }
    }

    private static View SetUp(Transform child)
    {
        if (child.GetComponent<GameHudView>() is { } view)
        {
            view.Init();
            return view;
        }
        // Other views initialize themselves when they are first activated, and start hidden.
        child.SceneObject.SetActive(true);
        child.SceneObject.SetActive(false);
        return child.GetRequireComponent<View>();
    }

    /// <summary>Returns the view of exactly this class.</summary>
    public T GetView<T>()
        where T : View =>
        _views.TryGetValue(typeof(T), out var view) ? (T)view : throw new KeyNotFoundException($"View {typeof(T).Name} not found");

    /// <summary>Informs the visible views that listen to the changed properties.</summary>
    /// <param name="player">Null if a player has joined or left.</param>
    public void OnPlayerPropertiesChanged(PhotonPlayer? player, Hashtable? changes)
    {
        foreach (var listener in _playerPropertyListeners)
            if (!listener.IsVisible)
                continue;
            else if (changes == null)
                listener.Refresh();
            else if (Array.Exists(listener.PropertyKeys, key => changes.TryGetValue(key, out _)))
                listener.OnPlayerPropertiesChanged(player!, changes);
    }

    protected override void OnOpen() { }

    protected override void OnClose() { }
}
