namespace Korvanth.Vashmere.Profile;

/// <summary>Where a rating lies among the ranks, of players or of clans.</summary>
public interface IRankProvider
{
    /// <summary>Where the lowest rank begins.</summary>
    int MmrLowerThreshold { get; }

    /// <summary>Where the next rank begins.</summary>
    int GetRankMmr(int rank);

    bool IsTopRank(int rank);

    RankDefinition GetRankDefinition(int rank);

    int GetRankByMmr(int mmr);
}
