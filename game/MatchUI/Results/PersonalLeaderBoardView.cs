using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI;

/// <summary>Shows the six best players from the left, with the clock in the middle.</summary>
public sealed class PersonalLeaderBoardView : View
{
    private const int MaxPlayers = 6;

    [Field]
    private Color _trColor;

    [Field]
    private Color _ctColor;

    [Field]
    private PersonalLeaderBoardPlayerView _playerViewTemplate = null!;

    /// <summary>Hidden in modes without a time.</summary>
    [Field]
    private CanvasRect _clock = null!;

    /// <summary>The space between two neighbours, in canvas units.</summary>
    [Field]
    private float _spacing;

    private ViewPool<PersonalLeaderBoardPlayerView>? _pool;

    public void Refresh(bool showScores, bool showLeaders, IComparer<PhotonPlayer> comparer)
    {
        var players = PhotonNetwork.playerList.OrderByDescending(player => player, comparer).ToArray();
        var (trLeader, ctLeader) = showLeaders ? (FindLeader(players, Team.Tr), FindLeader(players, Team.Ct)) : (null, null);
        _pool ??= new ViewPool<PersonalLeaderBoardPlayerView>(_playerViewTemplate, MaxPlayers);
        var views = _pool.GetMany(Math.Min(MaxPlayers, players.Length));
        foreach (var (view, player) in views.Zip(players))
            view.Refresh(player, player.GetTeam() == Team.Ct ? _ctColor : _trColor, showScores, player == trLeader || player == ctLeader);
        Arrange(views);
    }

    /// <summary>Places half of the players on each side of the clock. An odd one is on the left.</summary>
    private void Arrange(PersonalLeaderBoardPlayerView[] views)
    {
        var hasClock = _clock.SceneObject.ActiveSelf;
        var aside = hasClock ? (_clock.Rect.Size.X + _spacing) / 2 : 0;
        var middle = hasClock ? (views.Length + 1) / 2 : views.Length / 2f;
        for (var i = 0; i < views.Length; i++)
        {
            var rect = views[i].CanvasRect;
            var x = (i + 0.5f - middle) * (rect.Rect.Size.X + _spacing) + (i < middle ? -aside : aside);
            rect.AnchoredPosition = rect.AnchoredPosition with { X = x };
        }
    }

    private static PhotonPlayer? FindLeader(PhotonPlayer[] ordered, Team team) =>
        Array.Find(ordered, player => player.GetTeam() == team && player.GetScore() > 0);
}
