/*
 * Builds arguments for backend calls from a type alone, mixing ordinary values with extreme or
 * malformed ones. Make chooses by type and recurses for nullable types and array elements. It
 * hands Protobuf messages to Fill, which walks their descriptors, and Fill and MakeField then call
 * each other for nested messages down to a fixed depth. All choices draw from one seeded random
 * generator, so the order of calls is part of what a seed reproduces.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Korvanth.Zenk.Server.Tests;

/// <summary>Creates invalid values of every type, and sometimes valid ones.</summary>
internal sealed class OddValues(int seed, params string[] known)
{
    /// <summary>
    /// The root message has depth 0. Messages at depth 3 still get fields, but a message inside
    /// them stays empty, which ends the recursion for types that contain themselves.
    /// </summary>
    private const int Deepest = 3;

    private static readonly long[] _numbers = [0, 1, 2, 10, 101, 102, 301, 401, 45302, -1, int.MaxValue, int.MinValue, long.MaxValue];
    private static readonly double[] _fractions = [0, 1, 0.01, 10, -5, 1e-30, 1e30, double.NaN, double.PositiveInfinity];

    private readonly Random _dice = new(seed);
    private readonly string[] _texts =
    [
        .. known,
        "",
        "x",
        "'; DROP TABLE player; --",
        "../../backend.json",
        "a\0b\n\t",
        new('w', 5000),
        "EXCHANGE_GOLD",
        "RECIPE_301",
        "CRAFT_COMMON_ORIGIN",
        "charm",
        "sticker_1",
    ];

    public object? Make(Type type)
    {
        // One nullable value in three is null. The rest are made as the inner type.
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return _dice.Next(3) == 0 ? null : Make(inner);
        if (type == typeof(string))
            return Pick(_texts);
        if (type == typeof(CancellationToken))
            return default(CancellationToken);
        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, _dice.Next(4));
            for (var i = 0; i < array.Length; i++)
                array.SetValue(Make(type.GetElementType()!), i);
            return array;
        }
        // Must come before the type code switch, because an enum has the type code of its
        // underlying integer. The appended 99 adds a number the enum may not define.
        if (type.IsEnum)
            return Pick([.. Enum.GetValuesAsUnderlyingType(type).Cast<object>().Append(99).Select(value => Enum.ToObject(type, value))]);
        if (typeof(IMessage).IsAssignableFrom(type))
            return Fill((IMessage)Activator.CreateInstance(type)!, 0);
        // Casts to smaller integers keep the low bits in C#'s default unchecked context, so 301
        // becomes the byte 45. A parameter of any other type throws until it gets a case here.
        return Type.GetTypeCode(type) switch
        {
            TypeCode.Boolean => _dice.Next(2) == 0,
            TypeCode.Byte => (byte)Pick(_numbers),
            TypeCode.Int16 => (short)Pick(_numbers),
            TypeCode.Int32 => (int)Pick(_numbers),
            TypeCode.Int64 => Pick(_numbers),
            TypeCode.Single => (float)Pick(_fractions),
            TypeCode.Double => Pick(_fractions),
            _ => throw new NotSupportedException($"No call has had a {type} yet."),
        };
    }

    private IMessage Fill(IMessage message, int depth)
    {
        // Each field is left unset one time in five. Maps get one entry, and repeated fields get
        // zero to two elements.
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
            if (_dice.Next(5) == 0)
                continue;
            else if (field.IsMap)
            {
                // The indexer of Fields takes field numbers: in a map entry, 1 is the key and 2
                // the value.
                var entry = field.MessageType.Fields;
                ((IDictionary)field.Accessor.GetValue(message))[MakeField(entry[1], depth)!] = MakeField(entry[2], depth);
            }
            else if (field.IsRepeated)
                for (var i = _dice.Next(3); i > 0; i--)
                    ((IList)field.Accessor.GetValue(message)).Add(MakeField(field, depth));
            else if (MakeField(field, depth) is { } value)
                field.Accessor.SetValue(message, value);
        return message;
    }

    /// <summary>
    /// Makes one element for a repeated field, not the list. Unsigned fields reuse the signed
    /// numbers, so -1 becomes 4294967295 in a uint.
    /// </summary>
    private object? MakeField(FieldDescriptor field, int depth) =>
        field.FieldType switch
        {
            FieldType.Message when depth == Deepest => field.MessageType.Parser.ParseFrom([]),
            FieldType.Message => Fill(field.MessageType.Parser.ParseFrom([]), depth + 1),
            FieldType.Enum => Enum.ToObject(field.EnumType.ClrType, (int)Pick(_numbers)),
            FieldType.Bytes => ByteString.CopyFrom(new byte[_dice.Next(2000)]),
            FieldType.String => Pick(_texts),
            FieldType.Bool => _dice.Next(2) == 0,
            FieldType.Float => (float)Pick(_fractions),
            FieldType.Double => Pick(_fractions),
            FieldType.Int64 or FieldType.SInt64 or FieldType.SFixed64 => Pick(_numbers),
            FieldType.UInt32 or FieldType.Fixed32 => (uint)Pick(_numbers),
            FieldType.UInt64 or FieldType.Fixed64 => (ulong)Pick(_numbers),
            _ => (int)Pick(_numbers),
        };

    private T Pick<T>(T[] values) => values[_dice.Next(values.Length)];
}
