/*
 * Runs the main part of the match: each frame it advances the contest, adjusts the music and
 * credits the holder of the hill with points, until only the last one is missing.
 */
using Korvanth.Vashmere.Game.UI;

namespace Korvanth.Vashmere.Match.KingOfTheHill;

/// <summary>The match, until the team that holds the hill only needs the last point.</summary>
public sealed class KingOfTheHillMatchState : GameStateHandler
{
    private const int TensionScore = 90;

    private KingOfTheHillController _match = null!;
    private MatchStateView _announcement = null!;
    private bool _isTense;

    public override byte Id => MatchStates.Playing;

    public override void Bind(GameController match)
    {
        _match = (KingOfTheHillController)match;
        _announcement = match.GameHud.GetView<MatchStateView>();
    }

    protected override void OnEnter()
    {
        // Needed on every entry, because the last-point phase puts its own time and caption in the
        // same display.
        _match.ShowGoal();
        if (!PhaseClock.StartedRecently)
            return;
        _match.SpawnPlayer();
        _announcement.ShowMatchStarted();
    }

    public override void Update()
    {
        // Comes first because it can change the dominant team, which decides the music and the
        // points below.
        _match.Tick();
        var (room, team) = (PhotonNetwork.room!, _match.GetDominantTeam());
        PlayMusic(isTense: team != Team.None && room.GetTeamScore(team) >= TensionScore);
        _match.TeamPoints.AddSeconds(team, _match.ScoresPerSecond);
        _match.TeamPoints.Publish();
    }

    private void PlayMusic(bool isTense)
    {
        if (isTense == _isTense)
            return;
        _isTense = isTense;
        if (isTense)
            SoundManager.Instance.StartGameModeMusic();
        else
            SoundManager.Instance.EndGameModeMusic();
    }

    /// <summary>
    /// With a goal of 100 the state ends at 99, and only while the team with that score holds the
    /// hill.
    /// </summary>
    public override bool IsFinished()
    {
        var team = _match.GetDominantTeam();
        return team != Team.None && PhotonNetwork.room!.GetTeamScore(team) >= _match.MaxScore - 1;
    }
}
