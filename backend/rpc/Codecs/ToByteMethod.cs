/*
 * Packs an argument or result into a BinaryValue: a null flag, one encoded message, or a list with
 * one entry per element. ToBytes chooses the form from the type resolved at construction and
 * leaves each element to ToBytesOne, which the enumeration variant overrides.
 */
using System.Collections;
using System.Globalization;
using Google.Protobuf;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.RpcSupport;

/// <summary>Encodes the values of a parameter or result.</summary>
public class ToByteMethod(Type type)
{
    private readonly Type _parameterType = ProtoReflectionUtils.ToProtoType(type);

    public virtual BinaryValue ToBytes(object? value)
    {
        if (value == null)
            return new BinaryValue { IsNull = true };
        if (!_parameterType.IsArray)
            return new BinaryValue { One = ToBytesOne(value) };

        // An empty list adds no entries but leaves IsNull unset, so it stays distinct from null.
        var result = new BinaryValue();
        if (value is IEnumerable elements)
            foreach (var element in elements)
                result.Array.Add(ToBytesOne(element));
        return result;
    }

    protected virtual ByteString ToBytesOne(object? value)
    {
        // Only a whole value can be null; a null element in a list throws.
        ArgumentNullException.ThrowIfNull(value);
        return ((IMessage)ProtoReflectionUtils.ToProtoValue(value)).ToByteString();
    }
}

internal sealed class EnumToByteMethod(Type type) : ToByteMethod(type)
{
    protected override ByteString ToBytesOne(object? arg)
    {
        ArgumentNullException.ThrowIfNull(arg);
        // Throws an OverflowException if the number does not fit in 32 bits.
        return new Protobuf.Enum { Value = Convert.ToInt32(arg, CultureInfo.InvariantCulture) }.ToByteString();
    }
}
