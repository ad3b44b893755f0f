namespace Korvanth.Vashmere.Match;

/// <summary>The effect of a ranked match on a player's rating. The room's server writes it as text.</summary>
public class RankAssigmentResult
{
    /// <summary>False if there is nothing to show.</summary>
    public bool IsSuccessful;

    /// <summary>-1 during the placement matches.</summary>
    public int RankNew;
    public int RankOld;
    public int CalibrationMatchCount;
    public int CalibrationMatchesPlayed;

    /// <summary>The rating after the match.</summary>
    public int Mmr;
    public int DeltaMmr;

    // One value for each round:
    public float[] MmrPerRound = [];
    public int[] PlayersPerRound = [];
    public int[] EnemiesPerRound = [];

    public int PlayerTeamSumMmr;
    public int EnemyTeamSumMmr;
    public int[] PlayerTeamRanks = [];
    public int[] EnemyTeamRanks = [];

    /// <summary>All fields by name.</summary>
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
