using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>A tab from which the player can search for a match. The side bar shows its search and its party.</summary>
public interface IPlayTab
{
    PlayButton PlayButton { get; }

    /// <summary>The page shows the soldiers on the terrace. Otherwise the terrace is blurred, so that the page is easy to read.</summary>
    bool ShowsTerrace { get; }

    /// <summary>The tab's party. Null if there is none.</summary>
    ZenkLobby? Lobby { get; }
}
