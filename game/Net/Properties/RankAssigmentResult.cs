namespace Korvanth.Vashmere.Match;

/// <summary>A player's rating before and after a ranked match. The room's server sends it as JSON.</summary>
public class RankAssigmentResult
{
    /// <summary>If false, there is nothing to show.</summary>
    public bool IsSuccessful;

    /// <summary>The new rank, or -1 during calibration.</summary>
    public int RankNew;
    public int RankOld;
    public int CalibrationMatchCount;
    public int CalibrationMatchesPlayed;

    /// <summary>The rating after the match.</summary>
    public int Mmr;
    public int DeltaMmr;

    // These arrays have one entry for each round.
    public float[] MmrPerRound = [];
    public int[] PlayersPerRound = [];
    public int[] EnemiesPerRound = [];

    public int PlayerTeamSumMmr;
    public int EnemyTeamSumMmr;
    public int[] PlayerTeamRanks = [];
    public int[] EnemyTeamRanks = [];

    /// <summary>Returns the result as JSON.</summary>
    public override string ToString() => Json.Write(this);
}

/// <summary>The same for a match between clans.</summary>
public sealed class ClanRankAssigmentResult : RankAssigmentResult
{
    public int PlayerClanMmr;
    public int EnemyClanMmr;
    public int PlayerClanRank;
    public int EnemyClanRank;
}
