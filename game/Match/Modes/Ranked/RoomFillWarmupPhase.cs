using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match.Ranked;

/// <summary>A ranked match waits for missing players. The clock covers this state and the warm-up.</summary>
/// <param name="warmupSeconds">The length of the following warm-up in seconds.</param>
public sealed class RoomFillWarmupPhase(double seconds, double warmupSeconds) : TimedMatchPhase(seconds)
{
    private GameStateView _line = null!;

    public override byte Id => MatchStates.RoomFill;
    protected override float WaitInterval => 0.05f;

    public override void Bind(GameController match) => _line = match.GameHud.GetView<GameStateView>();

    protected override void OnEnter() => _line.Show();

    public override void Update()
    {
        base.Update();
        _line.SetText($"{Texts.Get("GameState/WarmUp")} {StringUtils.FormatTwoDigit(GetRemainingTime() + warmupSeconds)}");
    }

    protected override void OnExit()
    {
        _line.Hide();
        PhotonNetwork.FetchServerTimestamp();
    }
}
