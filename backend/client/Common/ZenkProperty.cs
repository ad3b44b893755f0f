/*
 * Pairs a name with a value and a type tag that cannot change after construction.
 */
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Common;

/// <summary>A named value with its type.</summary>
public sealed class ZenkProperty
{
    public string Name { get; }
    public PropertyType ValueType { get; }
    public object? Value { get; }

    public ZenkProperty(string name, int value)
        : this(name, PropertyType.Int, value) { }

    public ZenkProperty(string name, float value)
        : this(name, PropertyType.Float, value) { }

    public ZenkProperty(string name, long value)
        : this(name, PropertyType.Long, value) { }

    /// <summary>
    /// A null string is allowed and still has the type String.
    /// </summary>
    public ZenkProperty(string name, string? value)
        : this(name, PropertyType.String, value) { }

    public ZenkProperty(string name, bool value)
        : this(name, PropertyType.Boolean, value) { }

    /// <summary>
    /// Private, so that the type always comes from a public overload and matches the value.
    /// </summary>
    private ZenkProperty(string name, PropertyType type, object? value) => (Name, ValueType, Value) = (name, type, value);
}
