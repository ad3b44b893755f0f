/*
 * Acts as both the source of the match result and the rank provider of the screen. OnStarted
 * creates the profile manager and loads FinalHud, which then receives a result built from the
 * fields and this object as its IRankProvider. Rating limits come from _rankBorders, while rank
 * definitions and the top rank come from ProfileManager.
 */
using Korvanth.Vashmere.Game.UI.Final;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Tools;

/// <summary>Shows the rank screen with test data. Start it with the tools' command "rank".</summary>
public sealed class FinalRankTest : Component, IRankProvider
{
    /// <summary>The rating before the match.</summary>
    [Field]
    private int _mmr;

    /// <summary>
    /// Added to _mmr for the result: 1000 with a change of -25 is shown as a new rating of 975.
    /// </summary>
    [Field]
    private int _deltaMmr;

    /// <summary>The new rank. Use -1 to show a placement match.</summary>
    [Field]
    private int _rankNew;

    [Field]
    private int _calibrationMatchCount;

    [Field]
    private int _calibrationMatchesPlayed;

    [Field]
    private float[] _mmrPerRound = [];

    [Field]
    private int[] _playersPerRound = [];

    [Field]
    private int[] _enemiesPerRound = [];

    [Field]
    private int _playerTeamSumMmr;

    [Field]
    private int _enemyTeamSumMmr;

    /// <summary>
    /// Used for both teams in the result.
    /// </summary>
    [Field]
    private int[] _teamRanks = [];

    /// <summary>The ratings at which the ranks end. The first number is where the lowest rank begins.</summary>
    [Field]
    private int[] _rankBorders = [];

    /// <summary>
    /// Needs at least one border; an empty array throws.
    /// </summary>
    public int MmrLowerThreshold => _rankBorders[0];

    protected override void OnStarted()
    {
        // Has to come first, because IsTopRank and GetRankDefinition use ProfileManager.Instance.
        ProfileManager.EnsureCreated();
        StartRoutine(ShowTestResult());
    }

    private IEnumerator ShowTestResult()
    {
        // FinalHud.Instance is used only after this wait, when loading has finished.
        yield return FinalHud.Load(Transform);
        FinalHud.Instance!.Initialize();
        FinalHud.Instance.ShowRankUp(
            new RankAssigmentResult
            {
                IsSuccessful = true,
                RankNew = _rankNew,
                Mmr = _mmr + _deltaMmr,
                DeltaMmr = _deltaMmr,
                CalibrationMatchCount = _calibrationMatchCount,
                CalibrationMatchesPlayed = _calibrationMatchesPlayed,
                MmrPerRound = _mmrPerRound,
                PlayersPerRound = _playersPerRound,
                EnemiesPerRound = _enemiesPerRound,
                PlayerTeamSumMmr = _playerTeamSumMmr,
                EnemyTeamSumMmr = _enemyTeamSumMmr,
                PlayerTeamRanks = _teamRanks,
                EnemyTeamRanks = _teamRanks,
            },
            this
        );
    }

    /// <summary>
    /// Returns the rating at which a rank ends. With borders 100, 200 and 300, rank 0 gives 200 and
    /// rank 1 gives 300; rank 2 has no upper border and also gives 300. Rank -1 gives 100.
    /// </summary>
    public int GetRankMmr(int rank) => _rankBorders[Math.Min(rank + 1, _rankBorders.Length - 1)];

    public bool IsTopRank(int rank) => ProfileManager.Instance.IsTopRank(rank);

    public RankDefinition GetRankDefinition(int rank) => ProfileManager.Instance.GetRankDefinition(rank);

    /// <summary>
    /// Finds the last border that the rating has reached, so the borders must ascend. With 100, 200
    /// and 300, a rating of 200 or 250 gives rank 1. A rating of 50 reaches none, and Max turns the
    /// -1 into rank 0.
    /// </summary>
    public int GetRankByMmr(int mmr) => Math.Max(0, Array.FindLastIndex(_rankBorders, border => border <= mmr));
}
