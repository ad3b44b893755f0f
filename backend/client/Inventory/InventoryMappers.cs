/*
 * Converts the backend's inventory messages into the client's classes: amounts, recipes, rewards,
 * item definitions, owned items, stats and whole results. The small mappers for amounts and items
 * are reused by those for rewards and results. InventoryItemMapper depends on state: its
 * Definitions have to be set before items are mapped, or the items get no definition. Types that
 * don't fit are treated differently: a property throws, while a stat becomes null.
 */
using Korvanth.Base;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Inventory.Mappers;

public sealed class CurrencyAmountMapper : MessageMapper<CurrencyAmount, ZenkCurrencyAmount>
{
    public static readonly CurrencyAmountMapper Instance = new();

    public override ZenkCurrencyAmount ToOriginal(CurrencyAmount proto) => new(proto.CurrencyId, proto.Value);
}

public sealed class CurrencyAmountsMapper : MessageMapper<IEnumerable<CurrencyAmount>, ZenkCurrencyAmounts>
{
    public static readonly CurrencyAmountsMapper Instance = new();

    /// <summary>
    /// Builds one collection from the whole list, where CurrencyAmountMapper converts a single
    /// entry.
    /// </summary>
    public override ZenkCurrencyAmounts ToOriginal(IEnumerable<CurrencyAmount> proto)
    {
        var amounts = new ZenkCurrencyAmounts();
        foreach (var amount in proto)
            amounts.Add(amount.CurrencyId, amount.Value);
        return amounts;
    }

    /// <summary>
    /// Hides the inherited method instead of overriding it, so only calls through the type
    /// CurrencyAmountsMapper arrive here. Each pair of currency id and value becomes one message.
    /// </summary>
    public new CurrencyAmount[] ToProto(ZenkCurrencyAmounts original) =>
        [.. original.Select(amount => new CurrencyAmount { CurrencyId = amount.Key, Value = amount.Value })];
}

public sealed class ItemDefinitionAmountMapper : MessageMapper<InventoryItemAmount, ZenkItemDefinitionAmount>
{
    public static readonly ItemDefinitionAmountMapper Instance = new();

    /// <summary>
    /// The id names a kind of item, not an item that a player owns.
    /// </summary>
    public override ZenkItemDefinitionAmount ToOriginal(InventoryItemAmount proto) => new(proto.InventoryItemDefinitionId, proto.Value);
}

public sealed class RecipeInfoMapper : MessageMapper<RecipeInfo, ZenkRecipeInfo>
{
    public static readonly RecipeInfoMapper Instance = new();

    /// <summary>
    /// Each entity of the message becomes one result with its own items and currencies, in the same
    /// order.
    /// </summary>
    public override ZenkRecipeInfo ToOriginal(RecipeInfo proto) =>
        new()
        {
            Recipe = proto.Recipe,
            Results =
            [
                .. proto.Entities.Select(entity => new ZenkExchangeResult
                {
                    Items = ItemDefinitionAmountMapper.Instance.ToOriginalArray(entity.Items),
                    Currencies = CurrencyAmountMapper.Instance.ToOriginalArray(entity.Currencies),
                }),
            ],
        };
}

public sealed class ZenkRewardInfoMapper : MessageMapper<RewardInfo?, ZenkRewardInfo>
{
    public static readonly ZenkRewardInfoMapper Instance = new();

    /// <summary>
    /// Accepts null and returns an empty reward, so that callers such as GamePassLevelMapper can
    /// pass on a missing one unchecked.
    /// </summary>
    public override ZenkRewardInfo ToOriginal(RewardInfo? proto) =>
        proto == null
            ? new ZenkRewardInfo()
            : new ZenkRewardInfo
            {
                Items = ItemDefinitionAmountMapper.Instance.ToOriginalArray(proto.Items),
                Currencies = CurrencyAmountMapper.Instance.ToOriginalArray(proto.Currencies),
                Recipes = RecipeInfoMapper.Instance.ToOriginalArray(proto.Recipes),
            };
}

public sealed class InventoryItemDefinitionMapper : MessageMapper<InventoryItemDefinition, ZenkInventoryItemDefinition>
{
    public static readonly InventoryItemDefinitionMapper Instance = new();

    /// <summary>
    /// Both prices are indexed by currency, so a currency may occur only once in each. A second
    /// entry for the same id throws an ArgumentException.
    /// </summary>
    public override ZenkInventoryItemDefinition ToOriginal(InventoryItemDefinition proto) =>
        new()
        {
            Id = proto.Id,
            DisplayName = proto.DisplayName,
            BuyPrice = proto.BuyPrice.ToDictionary(price => price.CurrencyId, price => price.Value),
            SellPrice = proto.SellPrice.ToDictionary(price => price.CurrencyId, price => price.Value),
            Properties = GetOriginalProperties(proto),
            CanBeTraded = proto.CanBeTraded,
        };

    /// <summary>
    /// Returns a copy, so changes to it don't reach the message.
    /// </summary>
    public static Dictionary<string, string> GetOriginalProperties(InventoryItemDefinition proto) => new(proto.Properties);
}

public sealed class InventoryItemMapper : MessageMapper<PlayerInventoryItem, ZenkInventoryItem>
{
    [PerProcess] // What it holds lies in a PerApp.
    public static readonly InventoryItemMapper Instance = new();

    /// <summary>
    /// Kept apart from the shared Instance, which lasts for the whole process.
    /// </summary>
    private readonly PerApp<IReadOnlyDictionary<int, ZenkInventoryItemDefinition>?> _definitions = new();

    /// <summary>The item definitions of the client. Null until the inventory is loaded.</summary>
    public IReadOnlyDictionary<int, ZenkInventoryItemDefinition>? Definitions
    {
        get => _definitions.Value;
        set => _definitions.Value = value;
    }

    /// <summary>
    /// The definition is looked up once, at this moment. It is null if none are loaded or the id is
    /// unknown, and setting Definitions later doesn't fill it in for items that already exist.
    /// DefinitionId is kept in either case, so the definition can still be found by it.
    /// </summary>
    public override ZenkInventoryItem ToOriginal(PlayerInventoryItem proto) =>
        new()
        {
            Definition = Definitions?.GetValueOrDefault(proto.ItemDefinitionId),
            Id = proto.Id,
            DefinitionId = proto.ItemDefinitionId,
            Quantity = proto.Quantity,
            Flags = proto.Flags,
            Date = proto.Date,
            ItemProperties = new ZenkInventoryItemProperties(new(FillProperties(proto.Properties))),
        };

    /// <summary>
    /// A single property of an unsupported type throws and so fails the whole item, and with it the
    /// list being mapped.
    /// </summary>
    public static Dictionary<string, ZenkInventoryItemProperty> FillProperties(
        IEnumerable<KeyValuePair<string, InventoryItemProperty>> properties
    ) => properties.ToDictionary(property => property.Key, property => ToOriginal(property.Value));

    /// <summary>
    /// Type decides which value field is read; the others are ignored. Long is a valid type for
    /// stats but not for an item's property, so it throws here.
    /// </summary>
    private static ZenkInventoryItemProperty ToOriginal(InventoryItemProperty proto) =>
        proto.Type switch
        {
            PropertyType.Int => new ZenkInventoryItemProperty(proto.IntValue),
            PropertyType.Float => new ZenkInventoryItemProperty(proto.FloatValue),
            PropertyType.String => new ZenkInventoryItemProperty(proto.StringValue),
            PropertyType.Boolean => new ZenkInventoryItemProperty(proto.BooleanValue),
            _ => throw new ArgumentOutOfRangeException(nameof(proto), proto.Type, "An item's property can't be of this type"),
        };
}

public sealed class ItemPropertyDefinitionMapper : MessageMapper<InventoryItemPropertyDefinition, ZenkInventoryItemPropertyDefinition>
{
    public static readonly ItemPropertyDefinitionMapper Instance = new();

    public override ZenkInventoryItemPropertyDefinition ToOriginal(InventoryItemPropertyDefinition proto) =>
        new()
        {
            Name = proto.Name,
            SaveInTrade = proto.SaveInTrade,
            Type = FillType(proto.PropertyType),
            SetByType = FillSetByType(proto.SetByType),
        };

    /// <summary>
    /// Accepts the same four types as the values in InventoryItemMapper. A type added to one switch
    /// has to be added to the other, or items and their definitions no longer match.
    /// </summary>
    public static ZenkItemPropertyDefinitionType FillType(PropertyType propertyType) =>
        propertyType switch
        {
            PropertyType.Int => ZenkItemPropertyDefinitionType.Integer,
            PropertyType.Float => ZenkItemPropertyDefinitionType.Float,
            PropertyType.String => ZenkItemPropertyDefinitionType.String,
            PropertyType.Boolean => ZenkItemPropertyDefinitionType.Boolean,
            _ => throw new ArgumentOutOfRangeException(nameof(propertyType), propertyType, null),
        };

    /// <summary>
    /// Converts by number and not by name, so both enums must give the same numbers to the same
    /// meanings. Client is the upper bound: a number above it throws instead of becoming a value
    /// without a name. A value added after Client is refused until the bound is raised.
    /// </summary>
    public static ZenkItemPropertySetByType FillSetByType(PropertySetByType propertySetByType) =>
        (int)propertySetByType is >= 0 and <= (int)ZenkItemPropertySetByType.Client
            ? (ZenkItemPropertySetByType)propertySetByType
            : throw new ArgumentOutOfRangeException(nameof(propertySetByType), propertySetByType, null);
}

public sealed class StatAmountMapper : MessageMapper<StatAmount, ZenkStatAmount?>
{
    public static readonly StatAmountMapper Instance = new();

    /// <summary>
    /// Stats can be Int, Float or Long. Any other type, for example Boolean, gives null instead of
    /// an exception, so one unknown stat doesn't spoil the whole result.
    /// </summary>
    public override ZenkStatAmount? ToOriginal(StatAmount proto) =>
        proto.PropertyType switch
        {
            PropertyType.Int => new ZenkStatAmount(proto.StatId, proto.IntValue),
            PropertyType.Float => new ZenkStatAmount(proto.StatId, proto.FloatValue),
            PropertyType.Long => new ZenkStatAmount(proto.StatId, proto.LongValue),
            _ => null,
        };
}

public sealed class ExchangeResultMapper : MessageMapper<ExchangeResult, ZenkInventoryResult>
{
    public static readonly ExchangeResultMapper Instance = new();

    /// <summary>
    /// The array of stats can contain null entries, since StatAmountMapper returns null for types
    /// it doesn't know. Readers have to skip them.
    /// </summary>
    public override ZenkInventoryResult ToOriginal(ExchangeResult proto) =>
        new(
            CurrencyAmountsMapper.Instance.ToOriginal(proto.Currencies),
            InventoryItemMapper.Instance.ToOriginalArray(proto.InventoryItems),
            StatAmountMapper.Instance.ToOriginalArray(proto.Stats)
        );
}

public sealed class InventoryResultMapper : MessageMapper<PlayerInventory, ZenkInventoryResult>
{
    public static readonly InventoryResultMapper Instance = new();

    /// <summary>
    /// Passes null for the stats, whereas an exchange result has an array. Set
    /// InventoryItemMapper's Definitions before this call, because the items look up their
    /// definitions while they are mapped.
    /// </summary>
    public override ZenkInventoryResult ToOriginal(PlayerInventory proto) =>
        new(
            CurrencyAmountsMapper.Instance.ToOriginal(proto.Currencies),
            InventoryItemMapper.Instance.ToOriginalArray(proto.InventoryItems),
            null
        );
}
