/*
 * Sends the player's choice of team to the match and shows both teams' occupancy while it is open.
 * Clicks and number keys end in the same Select methods, which ignore input while a request is
 * pending. _isBusy holds that state from RequestTeam until ResetButtons, called on opening, by
 * ShowTeamFull or from outside. A routine renews the player lists until the screen closes.
 */
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Game.UI.TeamSelect;

/// <summary>
/// The screen on which players choose their team. The room's server decides whether they get it. The buttons are disabled until it has
/// answered.
/// </summary>
public sealed class TeamSelectHud : Hud<TeamSelectHud>
{
    private const float RefreshSeconds = 0.1f;

    private static readonly int _teamFull = Animator.Hash("team_full");
    private static readonly int _teamOk = Animator.Hash("team_ok");

    [Field]
    private Button _ctButton = null!;

    [Field]
    private TeamSelectPlayersView _ctPlayers = null!;

    /// <summary>Shows that a team is full.</summary>
    [Field]
    private Animator _ctFullState = null!;

    [Field]
    private Button _trButton = null!;

    [Field]
    private TeamSelectPlayersView _trPlayers = null!;

    [Field]
    private Animator _trFullState = null!;

    [Field]
    private Button _spectatorButton = null!;

    /// <summary>Leaves the match, or goes back to it if the player already has a team.</summary>
    [Field]
    private Button _leaveButton = null!;

    [Field]
    private Label _leaveText = null!;

    /// <summary>The mode and the map and, for newcomers, that they can switch later.</summary>
    [Field]
    private Label _matchText = null!;

    [Field]
    private Label _ctCountText = null!;

    [Field]
    private Label _trCountText = null!;

    private GameController _match = null!;
    /// <summary>
    /// Set by Select and cleared only by ResetButtons. An answer that ends a request must therefore
    /// lead there, or both teams stay locked until the screen opens again.
    /// </summary>
    private bool _isBusy;

    private static bool HasTeam => PhotonNetwork.player.GetTeam() != Team.None;

    public override void Initialize()
    {
        base.Initialize();
        _match = GameController.Instance;
        _trButton.Clicked += SelectTr;
        _ctButton.Clicked += SelectCt;
        _leaveButton.Clicked += GoBack;
        ResetButtons();
        // Spectating is offered only if the game type is set. OnFrame repeats this condition,
        // because the key works without the button.
        _spectatorButton.SceneObject.SetActive(_match.IsGameTypeSet);
        if (_match.IsGameTypeSet)
            _spectatorButton.Clicked += SelectSpectator;
    }

    protected override void OnOpen()
    {
        // Drops a request left pending from the last opening.
        ResetButtons();
        _leaveText.Text = Texts.Get(HasTeam ? "PauseMenu/Back" : "PauseMenu/Leave");
        _matchText.Text = DescribeMatch();
        _ctFullState.SetTrigger(_teamOk);
        _trFullState.SetTrigger(_teamOk);
        StartRoutine(KeepFresh());
    }

    private string DescribeMatch()
    {
        var match = $"{GameModeLoader.LoadGameMode(_match.GetGameMode()).LocalizedName}  ·  {_match.Level.DisplayName}";
        // The hint about switching later is added only for players without a team.
        return HasTeam ? match : $"{match}  ·  {Texts.Get("TeamSelect/Text")}";
    }

    protected override void OnClose() => StopAllRoutines();

    public void SelectCt() => Select(Team.Ct, _ctButton);

    public void SelectTr() => Select(Team.Tr, _trButton);

    private void Select(Team team, Button button)
    {
        if (_isBusy)
            return;
        SoundManager.Instance.PlayClick();
        button.Interactable = false;
        // Only the pressed button is disabled; this flag stops the other one and the keys. It is
        // set before the request, so that a reset caused by the answer can't be overwritten.
        _isBusy = true;
        _match.Teams.RequestTeam(team);
    }

    public void SelectSpectator()
    {
        // A pending team request wins over spectating. This choice doesn't set the flag itself.
        if (_isBusy)
            return;
        SoundManager.Instance.PlayTabClick();
        _match.Teams.SelectSpectator();
    }

    private void GoBack()
    {
        if (HasTeam)
            Close();
        else
            GameManager.Instance.ConfirmAndLeave();
    }

    /// <summary>Enables the buttons, so that the player can choose again.</summary>
    public void ResetButtons()
    {
        _isBusy = false;
        _ctButton.Interactable = _trButton.Interactable = true;
    }

    public void ShowTeamFull(Team team)
    {
        // Frees the buttons, so that the player can try the other team after the refusal.
        ResetButtons();
        (team == Team.Ct ? _ctFullState : _trFullState).SetTrigger(_teamFull);
    }

    /// <summary>Handles the keys for the teams and for going back.</summary>
    protected override void OnFrame()
    {
        // Leaves the keys to a dialog or the pause screen while one is open above this one.
        if (!IsOpened || !IsVisible || Dialogs.AreOpen || PauseHud.Instance is { IsOpened: true })
            return;
        if (Input.KeyUp(Key.Escape))
        {
            Input.Use(Key.Escape);
            GoBack();
        }
        // Rows 0, 1 and 2 stand for Ct, Tr and spectating.
        var row = Keys.DownRow();
        if (row == 0)
            SelectCt();
        else if (row == 1)
            SelectTr();
        else if (row == 2 && _match.IsGameTypeSet)
            SelectSpectator();
    }

    public void RefreshPlayers()
    {
        var players = PhotonNetwork.playerList;
        Show(players.GetByTeam(Team.Ct), _match.GetPlaces(Team.Ct), _ctPlayers, _ctCountText);
        Show(players.GetByTeam(Team.Tr), _match.GetPlaces(Team.Tr), _trPlayers, _trCountText);
    }

    private static void Show(PhotonPlayer[] players, int places, TeamSelectPlayersView view, Label count)
    {
        view.Refresh(players, places);
        // Three players in a team with five places give "3 / 5".
        count.Text = $"{players.Length} / {places}";
    }

    private IEnumerator KeepFresh()
    {
        while (true)
        {
            // Runs before the wait, so the lists are filled as soon as the screen opens.
            RefreshPlayers();
            yield return new WaitSeconds(RefreshSeconds);
        }
    }
}
