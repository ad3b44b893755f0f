/*
 * Runs the timed warm-up: it shows the remaining time, plays ticks near the end and clears the
 * local player's results on leaving. Bind must run first, because the other methods use the match
 * and the view that it stores.
 */
using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>The warm-up. Players can fight, but nothing counts.</summary>
public sealed class WarmupState(double seconds) : TimedMatchPhase(seconds)
{
    private const double LastSeconds = 5;

    private GameController _match = null!;
    private GameStateView _view = null!;

    public override byte Id => MatchStates.Warmup;
    protected override float WaitInterval => 0.05f;

    public override void Bind(GameController match) => (_match, _view) = (match, match.GameHud.GetView<GameStateView>());

    protected override void OnEnter() => _view.Show();

    public override void Update()
    {
        base.Update();
        var left = GetRemainingTime();
        // Exactly 5 seconds left already counts as ending, so the text and the sound change in the
        // same update.
        var isEnding = left <= LastSeconds;
        _view.SetText($"{Texts.Get(isEnding ? "GameState/WarmupWillFinish" : "GameState/WarmUp")} {StringUtils.FormatTwoDigit(left)}");
        if (isEnding)
            PlayWarmupTickSound();
    }

    protected override void OnExit()
    {
        _view.Hide();
        SoundManager.Instance.PlayWarmupClockTickFinish();
        // Each client clears only its own player, so this must run on every client and not just on
        // the master client.
        var player = _match.GetLocalPlayer();
        player.ResetKills();
        player.ResetAssists();
        player.ResetDeaths();
        player.ResetScore();
        PhotonNetwork.FetchServerTimestamp();
    }
}
