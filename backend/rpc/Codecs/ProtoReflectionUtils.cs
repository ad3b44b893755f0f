/*
 * Maps .NET types to the Protobuf messages that carry them, and builds the encoders and decoders
 * for method signatures. The factory methods read parameter and return types by reflection and
 * pick the enumeration variant or the general one. Those objects come back here for the conversion
 * itself: ToProtoType at construction, ToProtoValue when encoding and ToOrigValue when decoding.
 * The only state is a fixed table.
 */
using System.Collections.Frozen;
using System.Reflection;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Korvanth.RpcSupport.Protobuf;
using Boolean = Korvanth.RpcSupport.Protobuf.Boolean;
using Byte = Korvanth.RpcSupport.Protobuf.Byte;
using Double = Korvanth.RpcSupport.Protobuf.Double;
using String = Korvanth.RpcSupport.Protobuf.String;

namespace Korvanth.RpcSupport;

/// <summary>
/// Defines which types can be sent in calls and events, and how: plain values and lists of them in a wrapper, messages directly, and lists
/// of messages and enumerations element by element. Client and server use the same table.
/// </summary>
public static class ProtoReflectionUtils
{
    /// <summary>
    /// Keys match exactly, so a list of enumerations does not find the int[] entry. A new entry
    /// also needs a case in ToProtoValue and in ToOrigValue. Without the first, encoding fails on
    /// the cast to IMessage; without the second, the caller gets the wrapper instead of its value.
    /// </summary>
    private static readonly FrozenDictionary<Type, Type> _wrappers = new Dictionary<Type, Type>
    {
        [typeof(int)] = typeof(Integer),
        [typeof(int[])] = typeof(IntegerArray),
        [typeof(float)] = typeof(Float),
        [typeof(float[])] = typeof(FloatArray),
        [typeof(long)] = typeof(Long),
        [typeof(long[])] = typeof(LongArray),
        [typeof(string)] = typeof(String),
        [typeof(string[])] = typeof(StringArray),
        [typeof(double)] = typeof(Double),
        [typeof(double[])] = typeof(DoubleArray),
        [typeof(bool)] = typeof(Boolean),
        [typeof(bool[])] = typeof(BooleanArray),
        [typeof(byte)] = typeof(Byte),
        [typeof(byte[])] = typeof(ByteArray),
    }.ToFrozenDictionary();

    /// <summary>
    /// The encoders are in parameter order, so index i belongs to parameter i.
    /// </summary>
    public static ToByteMethod[] GetParamToBytesMethods(MethodInfo method) =>
        [.. method.GetParameters().Select(parameter => GetToBytesMethod(parameter.ParameterType))];

    /// <summary>
    /// Null means that the method has no result to encode.
    /// </summary>
    public static ToByteMethod? GetReturnToBytesMethod(MethodInfo method) =>
        method.ReturnType == typeof(void) ? null : GetToBytesMethod(method.ReturnType);

    /// <param name="method">Must not have a cancellation token.</param>
    public static FromByteMethod[] GetParamFromBytesMethods(MethodInfo method) =>
        [.. method.GetParameters().Select(parameter => GetFromBytesMethod(parameter.ParameterType))];

    public static FromByteMethod? GetReturnFromBytesMethod(MethodInfo method) =>
        method.ReturnType == typeof(void) ? null : GetFromBytesMethod(method.ReturnType);

    public static ToByteMethod GetToBytesMethod(Type type) => IsEnumType(type) ? new EnumToByteMethod(type) : new ToByteMethod(type);

    public static FromByteMethod GetFromBytesMethod(Type type) =>
        IsEnumType(type) ? new EnumFromByteMethod(type) : new FromByteMethod(type);

    /// <summary>
    /// Looks at the element type of a list, so an enumeration and a list of it both give true.
    /// </summary>
    public static bool IsEnumType(Type type) => (type.GetElementType() ?? type).IsEnum;

    /// <summary>
    /// For example, int? passes through its underlying type and a list of messages through its
    /// element type, but int?[] and a nullable enumeration match no test and are refused.
    /// </summary>
    public static bool IsSupportedType(Type type)
    {
        // Accepts void because a method without a result has nothing to convert.
        if (type == typeof(void) || _wrappers.ContainsKey(Nullable.GetUnderlyingType(type) ?? type))
            return true;
        var element = type.GetElementType() ?? type;
        return typeof(IMessage).IsAssignableFrom(element) || IsProtocolEnum(element);
    }

    /// <summary>
    /// Types without a wrapper come back unchanged. Both int and int? give Integer, and int[] gives
    /// IntegerArray, which is not an array type itself; the encoders and decoders rely on this to
    /// choose between one value and a list.
    /// </summary>
    public static Type ToProtoType(Type type) => _wrappers.GetValueOrDefault(Nullable.GetUnderlyingType(type) ?? type, type);

    public static object ToProtoValue(object value) =>
        value switch
        {
            int v => new Integer { Value = v },
            string v => new String { Value = v },
            IMessage v => v,
            float v => new Float { Value = v },
            long v => new Long { Value = v },
            double v => new Double { Value = v },
            bool v => new Boolean { Value = v },
            byte v => new Byte { Value = ByteString.CopyFrom(v) },
            // At run time a list of enumerations also counts as a list of integers.
            int[] v when value.GetType() == typeof(int[]) => new IntegerArray { Value = { v } },
            float[] v => new FloatArray { Value = { v } },
            long[] v => new LongArray { Value = { v } },
            string[] v => new StringArray { Value = { v } },
            double[] v => new DoubleArray { Value = { v } },
            bool[] v => new BooleanArray { Value = { v } },
            byte[] v => new Byte { Value = ByteString.CopyFrom(v) },
            _ => value,
        };

    /// <summary>
    /// The message type alone decides the result, so a message that is not a wrapper is returned as
    /// it is.
    /// </summary>
    public static object ToOrigValue(IMessage message) =>
        message switch
        {
            Integer m => m.Value,
            String m => m.Value,
            Float m => m.Value,
            Long m => m.Value,
            Double m => m.Value,
            Boolean m => m.Value,
            Byte m => m.Value[0],
            IntegerArray m => m.Value.ToArray(),
            FloatArray m => m.Value.ToArray(),
            LongArray m => m.Value.ToArray(),
            StringArray m => m.Value.ToArray(),
            DoubleArray m => m.Value.ToArray(),
            BooleanArray m => m.Value.ToArray(),
            ByteArray m => m.Value.ToByteArray(),
            _ => message,
        };

    /// <summary>
    /// Generated Protobuf enumerations carry OriginalName on their members, so an ordinary one such
    /// as DayOfWeek is refused.
    /// </summary>
    private static bool IsProtocolEnum(Type type) =>
        type.IsEnum
        && type.GetFields(BindingFlags.Public | BindingFlags.Static).All(member => member.IsDefined(typeof(OriginalNameAttribute)));
}
