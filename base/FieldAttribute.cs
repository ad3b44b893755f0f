namespace Korvanth.Base;

/// <summary>
/// Marks a private field or a property as content: content files can set it, copies include it, and <see cref="Json"/> writes it. Public
/// fields are content without this attribute.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class FieldAttribute : Attribute;

/// <summary>Excludes a public field from the content.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RuntimeAttribute : Attribute;

/// <summary>The items of this list are direct children of the owner's element. Their class is the element's name.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ItemsAttribute : FieldAttribute;

/// <summary>The name of a member in <see cref="Json"/>, if it differs from the field's name.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class JsonNameAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
