namespace Korvanth.Vashmere.Profile;

/// <summary>The names and icons of levels and ranks, and the experience for each level.</summary>
public sealed class ProfileSettings : DataAsset
{
    /// <summary>The experience for the first level.</summary>
    [Field]
    private int _startLevelUpXp = 3000;

    /// <summary>Each further level needs this much more experience than the one before.</summary>
    [Field]
    private int _levelUpXpK = 100;

    [Field]
    private LevelDefinition[] _levels = [];

    /// <summary>The ranks, lowest first.</summary>
    [Field]
    private RankDefinition[] _ranks = [];

    [Field]
    private Sprite _rankCalibrationIcon = null!;

    public int StartLevelUpXp => _startLevelUpXp;
    public int LevelUpXpK => _levelUpXpK;
    public LevelDefinition[] Levels => _levels;
    public RankDefinition[] Ranks => _ranks;

    /// <summary>The icon of a player who has no rank yet.</summary>
    public Sprite RankCalibrationIcon => _rankCalibrationIcon;
}

/// <summary>A level, which players reach by collecting experience.</summary>
public sealed class LevelDefinition
{
    [Field]
    private Sprite _icon = null!;

    /// <summary>The key of the text with the name.</summary>
    [Field]
    private string _name = "";

    public Sprite Icon => _icon;
    public string Name => Texts.Get(_name);
}

/// <summary>A rank, which players and clans reach by winning ranked matches.</summary>
public sealed class RankDefinition
{
    [Field]
    private Sprite _icon = null!;

    /// <summary>The key of the text with the name.</summary>
    [Field]
    private string _name = "";

    [Field]
    private Color _color = Color.White;

    public Sprite Icon => _icon;
    public string Name => Texts.Get(_name);
    public Color Color => _color;
}
