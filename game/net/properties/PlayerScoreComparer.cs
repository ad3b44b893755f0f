namespace Korvanth.Vashmere.Match;

/// <summary>Above 0 when the first player is better: more points, or as many with fewer deaths.</summary>
public sealed class PlayerScoreComparer : IComparer<PhotonPlayer>
{
    public int Compare(PhotonPlayer? x, PhotonPlayer? y) =>
        x!.GetScore() != y!.GetScore() ? x!.GetScore().CompareTo(y!.GetScore()) : y!.GetDeaths().CompareTo(x!.GetDeaths());
}
