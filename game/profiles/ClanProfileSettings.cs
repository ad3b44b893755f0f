using Korvanth.Vashmere.Profile;

namespace Korvanth.Vashmere.Clan;

/// <summary>What the ranks of clans are called and look like, and how much experience a clan's level takes.</summary>
public sealed class ClanProfileSettings : DataAsset
{
    /// <summary>The lowest first.</summary>
    [Field]
    private RankDefinition[] _ranks = [];

    [Field]
    private Sprite _rankCalibrationIcon = null!;

    [Field]
    private int _xpPerLevel = 1000000;

    public RankDefinition[] Ranks => _ranks;

    /// <summary>For a clan that has no rank yet.</summary>
    public Sprite RankCalibrationIcon => _rankCalibrationIcon;
    public int XpPerLevel => _xpPerLevel;
}
