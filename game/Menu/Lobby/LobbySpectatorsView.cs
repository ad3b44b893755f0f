/*
 * Fills a fixed pool of six places from a lobby. Initialize must run first. Each Show then starts
 * again at the first place, binds the joined and the invited spectators, and clears the places
 * that are left.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;

namespace Korvanth.Vashmere.Main.Lobby;

/// <summary>The places of the spectators: first those who have joined, then the invited ones, then the free places.</summary>
public sealed class LobbySpectatorsView : View
{
    private const int MostSpectators = 6;

    [Field]
    private LobbySpectatorView _lobbySpectatorTemplate = null!;

    private ViewPool<LobbySpectatorView> _slots = null!;

    public void Initialize() => _slots = new ViewPool<LobbySpectatorView>(_lobbySpectatorTemplate, MostSpectators);

    public void Show(ZenkLobby lobby)
    {
        _slots.ResetCounter();
        Add(lobby.LobbySpectators, isJoined: true);
        Add(lobby.LobbySpectatorInvites, isJoined: false);
        while (_slots.HasAvailable)
            _slots.Get().Clear();

        void Add(ZenkFriend[] players, bool isJoined)
        {
            // Players beyond the last place are skipped: with five joined and two invited, the
            // second invited one is not shown.
            foreach (var player in players)
                if (_slots.HasAvailable)
                    _slots.Get().Bind(player, lobby.GetMemberBadgeId(player.Id), isJoined);
        }
    }
}
