namespace Korvanth.Zenk.Protobuf;

/// <summary>The value of a statistic. Its type selects one of the three fields.</summary>
public interface IStatValue
{
    StatDefType Type { get; }
    int IntValue { get; set; }
    float FloatValue { get; set; }
    long LongValue { get; set; }
}

public sealed partial class PlayerStat : IStatValue;

public sealed partial class ClanStat : IStatValue;

public sealed partial class ClanMemberStat : IStatValue;
