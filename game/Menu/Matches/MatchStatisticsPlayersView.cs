using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Matches;

namespace Korvanth.Vashmere.Main.Matches;

/// <summary>The players of one team, best first. Members of the same party have the same colour.</summary>
public sealed class MatchStatisticsPlayersView : View
{
    private const int MostPlayers = 5;

    [Field]
    private Color[] _lobbyColors = [];

    [Field]
    private MatchStatisticsPlayerView _rowTemplate = null!;

    private ViewPool<MatchStatisticsPlayerView> _rows = null!;

    public Action<string>? PlayerClicked { get; set; }

    public void Initialize()
    {
        _rows = new ViewPool<MatchStatisticsPlayerView>(_rowTemplate, MostPlayers);
        foreach (var row in _rows.Views)
        {
            row.Initialize();
            row.PlayerClicked = OnClick;
        }
    }

    public void OnClick(string playerId) => PlayerClicked?.Invoke(playerId);

    public void SetMatchPlayers(ZenkMatchPlayer[] players, bool showRank)
    {
        var colors = GetLobbyColors(players);
        _rows.ResetCounter();
        foreach (var player in players.OrderByDescending(player => player.GetScore()).Take(MostPlayers))
            _rows.Get().SetPlayer(player, showRank, colors.GetValueOrDefault(player.GetLobbyId(), Color.Clear));
        _rows.HideUnused();
    }

    /// <summary>Returns a colour for each party with at least two members. Parties beyond the last colour are red.</summary>
    public Dictionary<string, Color> GetLobbyColors(ZenkMatchPlayer[] players) =>
        players
            .Select(player => player.GetLobbyId())
            .Where(id => id != "")
            .GroupBy(id => id)
            .Where(party => party.Count() > 1)
            .Select((party, i) => (party.Key, Color: i < _lobbyColors.Length ? _lobbyColors[i] : new Color(1, 0, 0, 1)))
            .ToDictionary(party => party.Key, party => party.Color);
}
