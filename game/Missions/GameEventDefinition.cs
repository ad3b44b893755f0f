using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Missions;

/// <summary>The appearance of a season. Its missions and rewards come from the backend.</summary>
public sealed class GameEventDefinition : DataAsset
{
    [Field]
    private string _displayName = "";

    /// <summary>The backend's code for the season.</summary>
    [Field]
    private string _code = "";

    /// <summary>The item that a player owns if they have the gold pass.</summary>
    [Field]
    private InventoryId _goldPass;

    /// <summary>The number of levels on each page.</summary>
    [Field]
    private int _levelsPerCycle = 10;

    [Field]
    private Color _freePassColor;

    [Field]
    private Color _freePassGradientColor;

    [Field]
    private Color _freePassProgressColor;

    [Field]
    private Color _goldPassColor;

    [Field]
    private Color _goldPassGradientColor;

    [Field]
    private Color _goldPassProgressColor;

    /// <summary>Pictures for rewards that are not items, or that should look different from their item.</summary>
    [Field]
    private BattlePassRewardDefinition[] _itemDefinitions = [];

    public string DisplayName => _displayName;
    public string Code => _code;
    public InventoryId GoldPass => _goldPass;
    public int LevelsPerCycle => _levelsPerCycle;
    public Color FreePassColor => _freePassColor;
    public Color FreePassGradientColor => _freePassGradientColor;
    public Color FreePassProgressColor => _freePassProgressColor;
    public Color GoldPassColor => _goldPassColor;
    public Color GoldPassGradientColor => _goldPassGradientColor;
    public Color GoldPassProgressColor => _goldPassProgressColor;
    public BattlePassRewardDefinition[] ItemDefinitions => _itemDefinitions;
}

/// <summary>The picture of a reward, which is an item, a recipe or an amount of a currency.</summary>
public sealed class BattlePassRewardDefinition
{
    /// <summary>The item, if the reward is one.</summary>
    [Field]
    private InventoryId _itemReward;

    /// <summary>The code of the recipe, if the reward is one.</summary>
    [Field]
    private string _receiptReward = "";

    /// <summary>The currency, if the reward is money.</summary>
    [Field]
    private CurrencyReward? _currencyReward;

    [Field]
    private Sprite? _sprite;

    /// <summary>The large picture for the selected reward.</summary>
    [Field]
    private Sprite? _previewSprite;

    public InventoryId ItemReward => _itemReward;
    public string ReceiptReward => _receiptReward;
    public CurrencyReward? CurrencyReward => _currencyReward;
    public Sprite? Sprite => _sprite;
    public Sprite? PreviewSprite => _previewSprite;
}

public sealed class CurrencyReward
{
    [Field]
    private Currency _currencyId;

    /// <summary>The lowest amount.</summary>
    [Field]
    private int _a;

    /// <summary>The highest amount.</summary>
    [Field]
    private int _b;

    public Currency CurrencyId => _currencyId;

    public bool Accepts(int currencyId, float amount) => currencyId == (int)_currencyId && amount >= _a && amount <= _b;
}
