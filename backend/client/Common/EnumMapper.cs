using System.Collections.Frozen;

namespace Korvanth.Zenk.Common;

/// <summary>
/// Converts an enumeration of the protocol to one of the game by the names of their members, whatever their numbers. Members with different
/// names cannot be converted.
/// </summary>
public class EnumMapper<TProto, TOriginal>
    where TProto : struct, Enum
    where TOriginal : struct, Enum
{
    private static readonly FrozenDictionary<TProto, TOriginal> _originalMap = Enum.GetValues<TOriginal>()
        .Where(original => Enum.IsDefined(typeof(TProto), original.ToString()))
        .ToFrozenDictionary(original => Enum.Parse<TProto>(original.ToString()));

    private static readonly FrozenDictionary<TOriginal, TProto> _protoMap = _originalMap.ToFrozenDictionary(
        pair => pair.Value,
        pair => pair.Key
    );

    protected EnumMapper() { }

    public static TOriginal ToOriginal(TProto value) => _originalMap[value];

    protected static bool TryToOriginal(TProto value, out TOriginal original) => _originalMap.TryGetValue(value, out original);

    public static TProto ToProto(TOriginal value) => _protoMap[value];

    public static TProto[] ToProto(TOriginal[] values) => Array.ConvertAll(values, ToProto);
}
