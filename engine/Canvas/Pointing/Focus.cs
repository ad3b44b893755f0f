/*
 * Keeps one selection per app and tells the components of the old and the new object when it
 * changes. Select sets the new object and then runs the handlers, and IsChanging is true for that
 * time.
 */
namespace Korvanth.Engine;

/// <summary>The selected object, which receives text input.</summary>
public static class Focus
{
    private sealed class State
    {
        public SceneObject? Selected;
        public TextField? Edited;
        public bool IsChanging;
    }

    private static readonly PerApp<State> _state = new(() => new State());

    public static SceneObject? Selected => _state.Value.Selected is { } selected && selected != null ? selected : null;

    /// <summary>The selection is changing now.</summary>
    public static bool IsChanging => _state.Value.IsChanging;

    /// <summary>A text field is selected and receives the keys.</summary>
    internal static bool IsEditing => _state.Value.Edited != null;

    internal static TextField? Edited
    {
        get => _state.Value.Edited;
        set => _state.Value.Edited = value;
    }

    public static void Select(SceneObject? o)
    {
        var state = _state.Value;
        // A handler that selects something during a change is ignored, so changes do not nest.
        // Selecting the same object again sends no events.
        if (state.IsChanging || Selected == o)
            return;
        state.IsChanging = true;
        try
        {
            var before = Selected;
            // Set before the handlers run, so Selected already gives the new object in OnDeselect.
            state.Selected = o;
            if (before != null)
                foreach (var handler in before.GetComponents<IDeselect>())
                    Guard.Try(handler, static h => h.OnDeselect());
            if (o != null)
                foreach (var handler in o.GetComponents<ISelect>())
                    Guard.Try(handler, static h => h.OnSelect());
        }
        finally
        {
            // In the finally block, because a change that stays open would block later selections.
            state.IsChanging = false;
        }
    }
}
