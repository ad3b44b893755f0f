using System.Reflection;

namespace Korvanth.Base;

/// <summary>
/// A field or property that belongs to a type's content. Loading, copying and <see cref="Json"/> all use <see cref="Of"/>, so that they
/// always agree.
/// </summary>
public sealed class ContentMember
{
    private static readonly Shared<Type, ContentMember[]> _known = new(Find);
    private static readonly NullabilityInfoContext _nullability = new();

    public string Name { get; }

    /// <summary>The field or property itself.</summary>
    public MemberInfo Info { get; }
    public Type Type { get; }

    /// <summary>A reference that cannot be null must be set in the content.</summary>
    public bool IsRequired { get; }

    public Type Owner { get; }

    /// <summary>The items of this list are direct children of the owner's element. Their class is the element's name.</summary>
    public bool TakesItems { get; }

    /// <summary>The name in <see cref="Json"/>.</summary>
    public string JsonName { get; }

    public Func<object, object?> Get { get; }
    public Action<object, object?> Set { get; }

    /// <summary>All members of a type, those of its base classes first, in the order of their declaration.</summary>
    public static ContentMember[] Of(Type type) => _known[type];

    public static ContentMember? Find(Type type, string name)
    {
        foreach (var member in Of(type))
            if (member.Name == name)
                return member;
        return null;
    }

    private ContentMember(MemberInfo member)
    {
        Name = member.Name;
        Info = member;
        Owner = member.DeclaringType!;
        TakesItems = member.IsDefined(typeof(ItemsAttribute));
        // Vectors use the common names of their components.
        JsonName =
            member.GetCustomAttribute<JsonNameAttribute>()?.Name ?? (Owner.Namespace == "System.Numerics" ? Name.ToLowerInvariant() : Name);
        if (member is FieldInfo field)
        {
            Type = field.FieldType;
            Get = field.GetValue;
            Set = field.SetValue;
        }
        else
        {
            var property = (PropertyInfo)member;
            Type = property.PropertyType;
            Get = property.GetValue;
            Set = property.SetValue;
        }
        IsRequired = !Type.IsValueType && !AllowsNull(member);
    }

    private static ContentMember[] Find(Type type)
    {
        var found = new List<ContentMember>();
        if (type.BaseType is { } parent && parent != typeof(object) && parent != typeof(ValueType))
            found.AddRange(Of(parent));
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        found.AddRange(type.GetMembers(own).Where(IsContent).OrderBy(m => m.MetadataToken).Select(m => new ContentMember(m)));
        return [.. found];
    }

    private static bool IsContent(MemberInfo member) =>
        member switch
        {
            FieldInfo f => !f.IsInitOnly
                && !typeof(Delegate).IsAssignableFrom(f.FieldType)
                && (f.IsDefined(typeof(FieldAttribute)) || f.IsPublic && !f.IsDefined(typeof(RuntimeAttribute))),
            PropertyInfo p => p.IsDefined(typeof(FieldAttribute)) && p is { CanRead: true, CanWrite: true },
            _ => false,
        };

    private static bool AllowsNull(MemberInfo member)
    {
        // NullabilityInfoContext is not thread-safe.
        lock (_nullability)
            return (member is FieldInfo f ? _nullability.Create(f) : _nullability.Create((PropertyInfo)member)).ReadState
                != NullabilityState.NotNull;
    }
}
