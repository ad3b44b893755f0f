namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>Above 0 when the first player is better: further up, or as far but there before the other.</summary>
public sealed class ArmsRacePlayerComparer : IComparer<PhotonPlayer>
{
    public int Compare(PhotonPlayer? x, PhotonPlayer? y) =>
        x!.GetLevel() != y!.GetLevel()
            ? x!.GetLevel().CompareTo(y!.GetLevel())
            : y!.GetLevelChangeTime().CompareTo(x!.GetLevelChangeTime());
}
