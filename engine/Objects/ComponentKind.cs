/*
 * Finds out by reflection what a component class overrides and which attributes it carries, and
 * keeps the result per type. The constructor of Component fetches it through Of, so instances need
 * no reflection of their own. HookList then sorts by Order and looks at HasStarted before it calls
 * a component.
 */
using System.Reflection;

namespace Korvanth.Engine;

/// <summary>The methods that a class of components overrides. Determined once.</summary>
internal sealed class ComponentKind
{
    private static readonly Shared<Type, ComponentKind> _known = new(static type => new ComponentKind(type));

    public static ComponentKind Of(Type type) => _known[type];

    public readonly int Order;
    public readonly Type[] Needs;
    public readonly bool IsOnePerObject;

    /// <summary>Only overridden methods are called, because most components need no updates.</summary>
    public readonly bool HasStarted,
        HasFrame,
        HasLateFrame,
        HasPhysicsStep,
        HasAnimatorIk,
        HasContacts,
        HasTriggers;

    private ComponentKind(Type type)
    {
        // Subclasses inherit the order. Without the attribute it is 0, after negative and before
        // positive ones.
        Order = type.GetCustomAttribute<HookOrderAttribute>(true)?.Order ?? 0;
        Needs = [.. type.GetCustomAttributes<NeedsAttribute>(true).SelectMany(n => n.Types)];
        IsOnePerObject = type.IsDefined(typeof(OnePerObjectAttribute), true);
        HasStarted = Overrides(type, "OnStarted");
        HasFrame = Overrides(type, "OnFrame");
        HasLateFrame = Overrides(type, "OnLateFrame");
        HasPhysicsStep = Overrides(type, "OnPhysicsStep");
        HasAnimatorIk = Overrides(type, "OnAnimatorIk");
        HasContacts = Overrides(type, "OnContactBegin", "OnContactStay", "OnContactEnd");
        HasTriggers = Overrides(type, "OnTriggerEnter", "OnTriggerStay", "OnTriggerLeave");
    }

    private static bool Overrides(Type type, params ReadOnlySpan<string> hooks)
    {
        // The lookup finds the most derived override, so one in an intermediate base class counts
        // too. One overridden hook of a group is enough. The names must match the methods of
        // Component, or GetMethod returns null and this throws.
        foreach (var hook in hooks)
            if (type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component))
                return true;
        return false;
    }
}
