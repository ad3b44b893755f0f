/*
 * Runs a match that is limited only by time. Enter shows the clocks and spawns the player; Update
 * then publishes the team points, refreshes whichever scoreboard is visible and acts on the time
 * left. Near the end the room is hidden from new players, and a TimeLeftTrigger starts the final
 * music.
 */
using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match;

/// <summary>A match without rounds. It ends when its time is up.</summary>
public class TimedMatchRunningPhase(double seconds) : TimedMatchPhase(seconds)
{
    /// <summary>No new players join when less than this time is left, in seconds.</summary>
    private const double LastEntrySeconds = 120;

    private RoundlessController _match = null!;
    private TeamGameStatsView _sides = null!;
    private PersonalGameStatsView _players = null!;
    private TimeLeftTrigger _finalCountdown = null!;
    private bool _isRoomHidden;

    public override byte Id => MatchStates.Playing;

    public override void Bind(GameController match)
    {
        // Works only with a RoundlessController; the cast throws for any other controller.
        _match = (RoundlessController)match;
        _sides = match.GameHud.GetView<TeamGameStatsView>();
        _players = match.GameHud.GetView<PersonalGameStatsView>();
        _finalCountdown = new TimeLeftTrigger(30, SoundManager.Instance.StartGameModeMusic);
    }

    public override void Enter()
    {
        base.Enter();
        if (_players.IsVisible)
        {
            _players.ShowTime(true);
            _players.ShowScores = true;
            _players.Refresh();
        }
        if (_sides.IsVisible)
            _sides.ShowRoundTime(true);
        _match.SpawnPlayer();
        // A player who joins later doesn't see the announcement of the start.
        if (PhaseClock.StartedRecently)
            _match.GameHud.GetView<MatchStateView>().ShowMatchStarted();
    }

    public override void Update()
    {
        base.Update();
        _match.TeamPoints.Publish();
        var left = GetRemainingTime();
        if (_players.IsVisible)
            _players.SetTime(left);
        if (_sides.IsVisible)
            _sides.SetTime(left);
        // The flag is kept per client, so a client that becomes master later hides the room again,
        // which changes nothing. It also keeps the property from being set on every update.
        if (!_isRoomHidden && PhotonNetwork.isMasterClient && left < LastEntrySeconds)
        {
            PhotonNetwork.room!.IsVisible = false;
            _isRoomHidden = true;
        }
        _finalCountdown.Update(left);
    }

    protected override void OnTenSecondsLeft()
    {
        if (_sides.IsVisible)
            _sides.SetTimeCritical(true);
    }

    protected override void OnExit()
    {
        _players.Hide();
        PhotonNetwork.FetchServerTimestamp();
    }
}

/// <summary>Runs an action once, when a certain time is left.</summary>
/// <param name="threshold">In seconds.</param>
public sealed class TimeLeftTrigger(double threshold, Action action)
{
    private bool _hasFired;

    public void Update(double remaining)
    {
        // Fires at the first update at or below the threshold: with 30, nothing happens at 30.4,
        // but 29.9 fires. Someone who joins with 20 seconds left gets the action on the first
        // update.
        if (_hasFired || remaining > threshold)
            return;
        // Set before the action runs, so that a failure in it can't make it run again.
        _hasFired = true;
        PhotonNetworkExtension.Safe(action);
    }
}
