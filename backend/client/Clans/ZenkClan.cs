using Korvanth.Zenk.Avatar;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Zenk.Clans;

/// <summary>How players can join a clan.</summary>
public enum ZenkClanType
{
    Closed = 0,
    ByRequest = 1,
    Opened = 2,

    /// <summary>Only used by screens for no selection. The backend does not know it.</summary>
    NoneType = 3,
}

public sealed class ZenkClan
{
    public string Id { get; set; } = "";
    public ZenkAvatar? Avatar { get; set; }
    public string Name { get; set; } = "";
    public string Tag { get; set; } = "";
    public string Description { get; set; } = "";
    public int MembersCount { get; set; }
    public int MaxMembersCount { get; set; }
    public ZenkClanType ClanType { get; set; }
    public long CreateDate { get; set; }
}

/// <summary>Prices and limits of clans. A price is null if it is free.</summary>
public sealed class ZenkClanSettings
{
    public int InitialMembersCount { get; set; }
    public int MembersCountLimit { get; set; }

    /// <summary>The price of one more place.</summary>
    public ZenkCurrencyAmount? MembersCountUpgradeCost { get; set; }
    public ZenkCurrencyAmount? ClanRenameCost { get; set; }
    public ZenkCurrencyAmount? ClanCreateCost { get; set; }
}
