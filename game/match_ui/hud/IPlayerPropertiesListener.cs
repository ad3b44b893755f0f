namespace Korvanth.Vashmere.Game.UI;

/// <summary>A view of the <see cref="GameHud"/> that shows what is known of players. Hidden ones are told nothing, and look anew when they are shown.</summary>
public interface IPlayerPropertiesListener
{
    /// <summary>What it depends on.</summary>
    string[] PropertyKeys { get; }
    bool IsVisible { get; }

    /// <summary>Anything may have changed.</summary>
    void Refresh();
    void OnPlayerPropertiesChanged(PhotonPlayer player, Hashtable changes);
}
