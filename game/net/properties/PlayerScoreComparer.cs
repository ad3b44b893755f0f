namespace Korvanth.Vashmere.Match;

/// <summary>Positive if the first player is better: a higher score, or the same score with fewer deaths.</summary>
public sealed class PlayerScoreComparer : IComparer<PhotonPlayer>
{
    public int Compare(PhotonPlayer? x, PhotonPlayer? y) =>
        x!.GetScore() != y!.GetScore() ? x!.GetScore().CompareTo(y!.GetScore()) : y!.GetDeaths().CompareTo(x!.GetDeaths());
}
