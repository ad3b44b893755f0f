namespace Korvanth.Engine;

/// <summary>Lets a class run its hooks before (below 0) or after others within a stage. Order only where one reads what another has just written.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HookOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>Components that are added before this one, unless they are there.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(params Type[] types) : Attribute
{
    public Type[] Types { get; } = types;
}

/// <summary>An object has this component once at the most; adding it again returns the existing one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnePerObjectAttribute : Attribute;
