using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>A tab from which one can start a match. The side bar shows how its search goes.</summary>
public interface IPlayTab
{
    PlayButton PlayButton { get; }

    /// <summary>Null for a tab without a party.</summary>
    ZenkLobby? Lobby { get; }
}
