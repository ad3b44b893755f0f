using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>The countdown before the match: players cannot move, but can look around.</summary>
public class StartingGameState(double seconds) : TimedMatchPhase(seconds)
{
    private GameController _match = null!;
    private GameStateView _view = null!;

    public override byte Id => MatchStates.Starting;

    /// <summary>The key of the text in front of the time.</summary>
    protected virtual string Term => "GameState/StartingGame";

    public override void Bind(GameController match) => (_match, _view) = (match, match.GameHud.GetView<GameStateView>());

    public override void Enter()
    {
        base.Enter();
        _view.Show();
        _match.PlayerControls.AddInputBlocker(this);
        _match.PlayerControls.AddDropBlocker(this);
    }

    public override void Update() => _view.SetText($"{Texts.Get(Term)} {StringUtils.FormatWithDots(GetRemainingTime())}");

    protected override void OnExit()
    {
        _match.PlayerControls.RemoveInputBlocker(this);
        _match.PlayerControls.RemoveDropBlocker(this);
        _view.Hide();
        PhotonNetwork.FetchServerTimestamp();
    }
}
