namespace Korvanth.Base;

/// <summary>Marks a private field or a property as content: texts may set it, copies take it over, <see cref="Json"/> writes it. Public fields are content without it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class FieldAttribute : Attribute;

/// <summary>Keeps a public field out of the content: it only lives while the program runs.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RuntimeAttribute : Attribute;

/// <summary>The items of this list stand right in the element of its owner, each called by its class.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ItemsAttribute : FieldAttribute;

/// <summary>The name under which <see cref="Json"/> writes and finds a member, where others settled it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class JsonNameAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
