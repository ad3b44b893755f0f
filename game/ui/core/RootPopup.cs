namespace Korvanth.Vashmere.UI;

/// <summary>The popup in a scene of its own that hides the whole menu now, if there is one.</summary>
public static class RootPopup
{
    private static readonly PerApp<Controller?> _current = new();

    internal static Controller? Current
    {
        get => _current.Value;
        set => _current.Value = value;
    }

    /// <summary>For what the player must see at once, such as a match that has been found.</summary>
    public static void CloseCurrent() => _current.Value.IfAlive()?.Close();
}
