namespace Korvanth.Vashmere.UI;

/// <summary>Knows the open <see cref="RootPopupTabController{T}"/>, which hides the whole menu.</summary>
public static class RootPopup
{
    private static readonly PerApp<Controller?> _current = new();

    internal static Controller? Current
    {
        set => _current.Value = value;
    }

    /// <summary>Returns to the menu. Used when the player has to see something at once, such as a match that was found.</summary>
    public static void CloseCurrent() => _current.Value.IfAlive()?.Close();
}
