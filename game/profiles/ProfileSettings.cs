namespace Korvanth.Vashmere.Profile;

/// <summary>What levels and ranks are called, how they look, and how much experience a level takes.</summary>
public sealed class ProfileSettings : DataAsset
{
    /// <summary>For the first level.</summary>
    [Field]
    private int _startLevelUpXp = 3000;

    /// <summary>More for each level after it.</summary>
    [Field]
    private int _levelUpXpK = 100;

    [Field]
    private LevelDefinition[] _levels = [];

    /// <summary>The lowest first.</summary>
    [Field]
    private RankDefinition[] _ranks = [];

    [Field]
    private Sprite _rankCalibrationIcon = null!;

    public int StartLevelUpXp => _startLevelUpXp;
    public int LevelUpXpK => _levelUpXpK;
    public LevelDefinition[] Levels => _levels;
    public RankDefinition[] Ranks => _ranks;

    /// <summary>For a player who has no rank yet.</summary>
    public Sprite RankCalibrationIcon => _rankCalibrationIcon;
}

/// <summary>What a player reaches by experience.</summary>
public sealed class LevelDefinition
{
    [Field]
    private Sprite _icon = null!;

    /// <summary>The key of its text.</summary>
    [Field]
    private string _name = "";

    public Sprite Icon => _icon;
    public string Name => Texts.Get(_name);
}

/// <summary>What a player or a clan reaches by winning ranked matches.</summary>
public sealed class RankDefinition
{
    [Field]
    private Sprite _icon = null!;

    /// <summary>The key of its text.</summary>
    [Field]
    private string _name = "";

    [Field]
    private Color _color = Color.White;

    public Sprite Icon => _icon;
    public string Name => Texts.Get(_name);
    public Color Color => _color;
}
