using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.Pause;

/// <summary>The tab with the players of both teams, their actions, and the button to leave.</summary>
public sealed class PauseTabController : TabController<PauseTabController>
{
    [Field]
    private PausePlayerView _ctPrefab = null!;

    [Field]
    private PausePlayerView _trPrefab = null!;

    /// <summary>The maximum number of players that are shown for a team.</summary>
    [Field]
    private int _poolSize = 5;

    [Field]
    private Button _exitButton = null!;

    [Field]
    private PlayerActionPopupMenu _popupMenu = null!;

    private ViewPool<PausePlayerView> _ctPool = null!;
    private ViewPool<PausePlayerView> _trPool = null!;

    public Action? ExitRequested { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        _ctPool = new ViewPool<PausePlayerView>(_ctPrefab, _poolSize);
        _trPool = new ViewPool<PausePlayerView>(_trPrefab, _poolSize);
        foreach (var view in _ctPool.Views.Concat(_trPool.Views))
            view.Clicked = (player, e) => _popupMenu.Show(player, e.Position.X, e.Position.Y, preferRight: true);
        _exitButton.Clicked += () => ExitRequested?.Invoke();
    }

    protected override void OnOpen() => Refresh();

    protected override void OnClose() => _popupMenu.Hide();

    public void Refresh()
    {
        Show(Team.Ct, _ctPool);
        Show(Team.Tr, _trPool);
    }

    private static void Show(Team team, ViewPool<PausePlayerView> pool)
    {
        pool.ResetCounter();
        foreach (var player in PhotonNetwork.playerList.GetByTeam(team).Take(pool.Size))
            pool.Get().Show(player);
        pool.HideUnused();
    }
}

/// <summary>A player in the list. A click opens their menu.</summary>
public sealed class PausePlayerView : PlayerView, IPointerClick
{
    /// <summary>Shows that the player has a context menu. Hidden for the local player.</summary>
    [Field]
    private SceneObject _menuSign = null!;

    private PhotonPlayer? _player;

    public Action<PhotonPlayer, PointerEvent>? Clicked { get; set; }

    public override void Show(PhotonPlayer player)
    {
        base.Show(player);
        _player = player;
        _menuSign.SetActive(!player.IsLocal);
    }

    public override void Hide()
    {
        base.Hide();
        _player = null;
    }

    public void OnPointerClick(PointerEvent e) => Clicked?.Invoke(_player!, e);
}
