using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Clan;

/// <summary>The names and icons of clan ranks, and the experience for each clan level.</summary>
public sealed class ClanProfileSettings : DataAsset
{
    /// <summary>The ranks, lowest first.</summary>
    [Field]
    private RankDefinition[] _ranks = [];

    [Field]
    private Sprite _rankCalibrationIcon = null!;

    [Field]
    private int _xpPerLevel = 1000000;

    public RankDefinition[] Ranks => _ranks;

    /// <summary>The icon of a clan that has no rank yet.</summary>
    public Sprite RankCalibrationIcon => _rankCalibrationIcon;
    public int XpPerLevel => _xpPerLevel;
}
