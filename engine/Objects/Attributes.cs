namespace Korvanth.Engine;

/// <summary>
/// Runs the class earlier (negative) or later than others within a stage. Only use it if one class reads what another has just written.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class HookOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>Components that are added before this one if they are missing.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(params Type[] types) : Attribute
{
    public Type[] Types { get; } = types;
}

/// <summary>An object can only have one such component. Adding it again returns the existing one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OnePerObjectAttribute : Attribute;
