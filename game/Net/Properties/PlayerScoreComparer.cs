namespace Korvanth.Vashmere.Match;

/// <summary>Compares players by points, then by fewer deaths. The result is positive if the first player is better.</summary>
public sealed class PlayerScoreComparer : IComparer<PhotonPlayer>
{
    public int Compare(PhotonPlayer? x, PhotonPlayer? y) =>
        x!.GetScore() != y!.GetScore() ? x!.GetScore().CompareTo(y!.GetScore()) : y!.GetDeaths().CompareTo(x!.GetDeaths());
}
