using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>The players of a team at the top of the screen. There is room for five.</summary>
public sealed class TeamPlayersView : View
{
    private const int MaxPlayers = 5;

    [Field]
    private TeamPlayerView _playerViewTemplate = null!;

    private readonly Dictionary<int, TeamPlayerView> _viewsByActor = [];
    private ViewPool<TeamPlayerView>? _pool;

    public void Refresh(PhotonPlayer[] players)
    {
        _pool ??= new ViewPool<TeamPlayerView>(_playerViewTemplate, MaxPlayers);
        _viewsByActor.Clear();
        foreach (var (view, player) in _pool.GetMany(Math.Min(MaxPlayers, players.Length)).Zip(players))
        {
            view.Refresh(player);
            _viewsByActor[player.actorID] = view;
        }
    }

    /// <summary>Updates only this player, if they are in the list.</summary>
    public void Refresh(PhotonPlayer player) => _viewsByActor.GetValueOrDefault(player.actorID)?.Refresh(player);
}
