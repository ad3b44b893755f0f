/*
 * Lists the players of both sides on a pause tab and forwards exit clicks to ExitRequested.
 * Initialize builds a view pool per side, so it must run before Refresh, which OnOpen calls to
 * read the current player list again.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>Who plays on which side, and the way out.</summary>
public sealed class PauseTabController : TabController<PauseTabController>
{
    [Field]
    private PlayerView _ctPrefab = null!;

    [Field]
    private PlayerView _trPrefab = null!;

    /// <summary>More players of a side are not shown.</summary>
    [Field]
    private int _poolSize = 5;

    [Field]
    private Button _exitButton = null!;

    private ViewPool<PlayerView> _ctPool = null!;
    private ViewPool<PlayerView> _trPool = null!;

    public Action? ExitRequested { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        _ctPool = new ViewPool<PlayerView>(_ctPrefab, _poolSize);
        _trPool = new ViewPool<PlayerView>(_trPrefab, _poolSize);
        // ExitRequested is read at the click, so it may be set after Initialize.
        _exitButton.Clicked += () => ExitRequested?.Invoke();
    }

    protected override void OnOpen() => Refresh();

    protected override void OnClose() { }

    public void Refresh()
    {
        Show(Team.Ct, _ctPool);
        Show(Team.Tr, _trPool);
    }

    private static void Show(Team team, ViewPool<PlayerView> pool)
    {
        // Starts the pool over for each refresh. With a size of 5 and 7 players, Take passes on
        // the first 5.
        pool.ResetCounter();
        foreach (var player in PhotonNetwork.playerList.GetByTeam(team).Take(pool.Size))
            pool.Get().Show(player);
        pool.HideUnused();
    }
}
