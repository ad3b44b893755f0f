namespace Korvanth.Vashmere.Game.UI;

/// <summary>
/// A view of the <see cref="GameHud"/> that shows properties of players. Hidden views are not informed and refresh when they are shown.
/// </summary>
public interface IPlayerPropertiesListener
{
    /// <summary>The properties that it shows.</summary>
    string[] PropertyKeys { get; }
    bool IsVisible { get; }

    /// <summary>Updates everything.</summary>
    void Refresh();
    void OnPlayerPropertiesChanged(PhotonPlayer player, Hashtable changes);
}
