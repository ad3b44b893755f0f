/*
 * Turns a received BinaryValue back into the object that a parameter or result expects. The
 * declared type is resolved once, at construction, to a message type and its parser; FromBytes
 * then decodes a single value or a list element by element. Enumerations use a subclass that
 * replaces the decoding of one element.
 */
using System.Reflection;
using Google.Protobuf;
using Korvanth.RpcSupport.Protobuf;

namespace Korvanth.RpcSupport;

/// <summary>Decodes the values of a parameter or result. Throws an exception if a value does not match the declared type.</summary>
public class FromByteMethod
{
    private readonly Type _parameterType;
    private readonly MessageParser _parser;

    public FromByteMethod(Type type)
        : this(ProtoReflectionUtils.ToProtoType(type), ParserOf(ProtoReflectionUtils.ToProtoType(type))) { }

    /// <summary>
    /// Lets the enumeration subclass pass in its parser, because an enumeration type has no static
    /// Parser property and the lookup would throw.
    /// </summary>
    private protected FromByteMethod(Type parameterType, MessageParser parser) => (_parameterType, _parser) = (parameterType, parser);

    public object? FromBytes(BinaryValue value)
    {
        if (value.IsNull)
            return null;
        // A wrapped list is not an array type here: int[] has become IntegerArray and is read from
        // One, while a list of messages is read from Array.
        return _parameterType.IsArray ? FromBytesArray(value) : FromBytesOne(value.One);
    }

    protected virtual object FromBytesArray(BinaryValue value)
    {
        var result = Array.CreateInstance(_parameterType.GetElementType()!, value.Array.Count);
        for (var i = 0; i < result.Length; i++)
            result.SetValue(FromBytesOne(value.Array[i]), i);
        return result;
    }

    protected virtual object FromBytesOne(ByteString bytes) => ProtoReflectionUtils.ToOrigValue(_parser.ParseFrom(bytes));

    private static MessageParser ParserOf(Type parameterType)
    {
        var message = parameterType.GetElementType() ?? parameterType;
        return message.GetProperty("Parser", BindingFlags.Public | BindingFlags.Static)?.GetValue(null) as MessageParser
            ?? throw new ArgumentException("Parse property not found in Type " + message.Name);
    }
}

internal sealed class EnumFromByteMethod(Type type) : FromByteMethod(type, Protobuf.Enum.Parser)
{
    private readonly Type _enumType = Nullable.GetUnderlyingType(type) ?? type.GetElementType() ?? type;

    /// <summary>
    /// A number without a named member is kept, because ToObject does not check for one.
    /// </summary>
    protected override object FromBytesOne(ByteString bytes) =>
        System.Enum.ToObject(_enumType, Protobuf.Enum.Parser.ParseFrom(bytes).Value);
}
