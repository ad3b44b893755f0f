/*
 * Fills a team's column from two pools, one for players and one for free places. OnCreated builds
 * the pools, so it must run before Refresh, which callers may repeat whenever the team changes.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.TeamSelect;

/// <summary>Shows the players of a team and the free places.</summary>
public sealed class TeamSelectPlayersView : View
{
    private const int MostShown = 5;

    [Field]
    private TeamSelectPlayerView playerPrefab = null!;

    [Field]
    private int _poolSize = 7;

    [Field]
    private View _freePlacePrefab = null!;

    private ViewPool<TeamSelectPlayerView> _pool = null!;
    private ViewPool<View> _freePlaces = null!;

    protected override void OnCreated()
    {
        _pool = new ViewPool<TeamSelectPlayerView>(playerPrefab, _poolSize);
        // Created last, so that they are below the players.
        _freePlaces = new ViewPool<View>(_freePlacePrefab, MostShown);
    }

    public void Refresh(PhotonPlayer[] players, int places)
    {
        // Counts free places only within the five rows. With 7 places and 3 players, min(7, 5) - 3
        // leaves 2; with 6 players the result of -1 is raised to 0.
        _freePlaces.GetMany(Math.Clamp(Math.Min(places, MostShown) - players.Length, 0, MostShown));
        // Only the first five players are shown, which also keeps the index below within the
        // array.
        var shown = _pool.GetMany(Math.Min(players.Length, MostShown));
        for (var i = 0; i < shown.Length; i++)
            shown[i].Show(players[i]);
    }
}

/// <summary>A player on the team selection screen.</summary>
public sealed class TeamSelectPlayerView : View
{
    [Field]
    private Image _avatarImage = null!;

    [Field]
    private PlayerNameText _playerNameText = null!;

    public void Show(PhotonPlayer player)
    {
        _playerNameText.SetPlayer(player);
        _avatarImage.Sprite = AvatarManager.GetAvatar(player);
    }
}
