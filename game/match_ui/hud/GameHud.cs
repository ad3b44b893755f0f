using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The display of a match. Each child is a view that other code finds by its class.</summary>
public sealed class GameHud : Hud<GameHud>
{
    private readonly Dictionary<Type, View> _views = [];
    private IPlayerPropertiesListener[] _playerPropertyListeners = [];

    public override void Initialize()
    {
        base.Initialize();
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var view = SetUp(Transform.GetChild(i));
            _views[view.GetType()] = view;
        }
        _playerPropertyListeners = [.. _views.Values.OfType<IPlayerPropertiesListener>()];
    }

    private static View SetUp(Transform child)
    {
        if (child.GetComponent<GameHudView>() is { } view)
        {
            view.Init();
            return view;
        }
        // Others set themselves up when they are first seen, and begin hidden.
        child.SceneObject.SetActive(true);
        child.SceneObject.SetActive(false);
        return child.GetRequireComponent<View>();
    }

    /// <summary>By exactly its own class.</summary>
    public T GetView<T>()
        where T : View =>
        _views.TryGetValue(typeof(T), out var view) ? (T)view : throw new KeyNotFoundException($"View {typeof(T).Name} not found");

    /// <summary>Tells the views that are seen and want to know.</summary>
    /// <param name="player">Without a player and a table: somebody has come or gone.</param>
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
