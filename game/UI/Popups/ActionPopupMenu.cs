namespace Korvanth.Vashmere.UI;

/// <summary>A context menu with an entry for each action. It shows only the actions that are possible at the moment.</summary>
public abstract class ActionPopupMenu<TAction> : PopupMenu
{
    private readonly Dictionary<PopupMenuItem, TAction> _actions = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        ItemSelected = item => Run(_actions[item]);
    }

    /// <summary>
    /// Calls <see cref="AddAction"/> for each action. This happens when the menu first opens, because the texts may not be ready earlier.
    /// </summary>
    protected abstract void AddActions();

    protected abstract void Run(TAction action);

    protected void AddAction(TAction action, string text, Sprite? icon = null)
    {
        var item = new PopupMenuItem { Text = text, Icon = icon };
        AddItem(item);
        _actions[item] = action;
    }

    /// <summary>Shows the menu with the available actions. It stays hidden if there are none.</summary>
    /// <param name="position">The position on the screen, in pixels.</param>
    protected void ShowAvailable(Vector2 position, Predicate<TAction> isAvailable, bool preferRight = true)
    {
        SceneObject.SetActive(true);
        if (_actions.Count == 0)
            AddActions();
        // The menu's position depends on its size, so hide the unavailable items first.
        if (HideUnavailable(isAvailable))
            Show(position.X, position.Y, preferRight);
        else
            Hide();
    }

    /// <summary>Updates the menu where it is. Does nothing if it is closed.</summary>
    protected void RefreshAvailable(Predicate<TAction> isAvailable)
    {
        if (IsVisible && !HideUnavailable(isAvailable))
            Hide();
    }

    /// <returns>False if no action is available.</returns>
    private bool HideUnavailable(Predicate<TAction> isAvailable)
    {
        var isAnyAvailable = false;
        foreach (var (item, action) in _actions)
        {
            var available = isAvailable(action);
            SetItemVisible(item, available);
            isAnyAvailable |= available;
        }
        ApplyChanges();
        return isAnyAvailable;
    }
}
