namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>Compares players by level, then by who reached it first. The result is positive if the first player is better.</summary>
public sealed class ArmsRacePlayerComparer : IComparer<PhotonPlayer>
{
    public int Compare(PhotonPlayer? x, PhotonPlayer? y) =>
        x!.GetLevel() != y!.GetLevel()
            ? x!.GetLevel().CompareTo(y!.GetLevel())
            : y!.GetLevelChangeTime().CompareTo(x!.GetLevelChangeTime());
}
