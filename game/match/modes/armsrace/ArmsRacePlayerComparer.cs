namespace Korvanth.Vashmere.Match.ArmsRace;

/// <summary>
/// Positive if the first player is better. A player is better with a higher level, or if they reached the same level earlier.
/// </summary>
public sealed class ArmsRacePlayerComparer : IComparer<PhotonPlayer>
{
    public int Compare(PhotonPlayer? x, PhotonPlayer? y) =>
        x!.GetLevel() != y!.GetLevel()
            ? x!.GetLevel().CompareTo(y!.GetLevel())
            : y!.GetLevelChangeTime().CompareTo(x!.GetLevelChangeTime());
}
