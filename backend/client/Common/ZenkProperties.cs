/*
 * Looks up properties by name and returns their values in the requested type, or a default if the
 * name is missing.
 */
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Common;

/// <summary>Properties with unique names.</summary>
public sealed class ZenkProperties
{
    private readonly Dictionary<string, ZenkProperty> _properties = [];

    public ZenkProperties(params ZenkProperty[] properties)
    {
        // Add throws on a repeated name, which keeps the names unique.
        foreach (var property in properties)
            _properties.Add(property.Name, property);
    }

    public ZenkProperty[] Properties => [.. _properties.Values];

    /// <summary>
    /// Returns null for a missing name.
    /// </summary>
    public ZenkProperty? GetProperty(string name) => _properties.GetValueOrDefault(name);

    public int GetIntProperty(string name, int defaultValue) => Get(name, PropertyType.Int, defaultValue);

    public string GetStringProperty(string name, string defaultValue) => Get(name, PropertyType.String, defaultValue);

    public bool GetBoolProperty(string name, bool defaultValue) => Get(name, PropertyType.Boolean, defaultValue);

    /// <summary>
    /// Only a missing name gives the default. A property of another type throws, so asking for an
    /// Int stored as Long fails and is not converted.
    /// </summary>
    private T Get<T>(string name, PropertyType expected, T defaultValue)
    {
        ArgumentNullException.ThrowIfNull(name);
        if (!_properties.TryGetValue(name, out var property))
            return defaultValue;
        if (property.ValueType != expected)
            throw new InvalidCastException($"Property {property.ValueType} is not {expected}");
        // Unboxing needs the exact type, which the check above ensures.
        return (T)property.Value!;
    }
}
