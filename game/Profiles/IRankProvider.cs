namespace Korvanth.Vashmere.Profile;

/// <summary>Converts ratings to ranks. Players and clans have different ranks.</summary>
public interface IRankProvider
{
    /// <summary>The lowest rating of the first rank.</summary>
    int MmrLowerThreshold { get; }

    /// <summary>Returns the rating at which the next rank begins.</summary>
    int GetRankMmr(int rank);

    bool IsTopRank(int rank);

    RankDefinition GetRankDefinition(int rank);

    int GetRankByMmr(int mmr);
}
