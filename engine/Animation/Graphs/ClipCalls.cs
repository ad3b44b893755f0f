/*
 * Turns an event of a clip into method calls by reflection. Make asks each component of the
 * animator's scene object for a method with the event's name, which Find looks up per type and
 * name through the shared table. ArgumentOf then builds the argument list, and components without
 * such a method are skipped.
 */
using System.Reflection;

namespace Korvanth.Engine.Animation;

/// <summary>Calls a method on the components next to an animator by its name, for the events of clips.</summary>
internal static class ClipCalls
{
    private static readonly Shared<(Type, string), MethodInfo?> _methods = new(static k => Find(k.Item1, k.Item2));

    public static void Make(Animator animator, Event call)
    {
        if (animator.IsGone)
            return;
        foreach (var component in animator.SceneObject.GetComponents<Component>())
            if (!component.IsGone && _methods[(component.GetType(), call.Call)] is { } method)
                Guard.Try(
                    () => method.Invoke(component, BindingFlags.DoNotWrapExceptions, null, ArgumentOf(method, animator, call), null),
                    component
                );
    }

    private static object?[] ArgumentOf(MethodInfo method, Animator animator, Event call)
    {
        if (method.GetParameters() is not [var parameter])
            return [];
        // Text wins over Object, and Object over Number. A number for an int parameter loses its
        // fraction: 2.7 arrives as 2.
        object? value =
            call.Text != null ? call.Text
            : call.Object != null ? animator.Transform.Find(call.Object)?.SceneObject
            : parameter.ParameterType == typeof(int) ? (int)(call.Number ?? 0)
            : call.Number ?? 0f;
        return [value];
    }

    private static MethodInfo? Find(Type? type, string name)
    {
        // Goes up type by type, because GetMethods on a derived type leaves out the private
        // methods of its bases. The most derived match wins.
        for (; type != null; type = type.BaseType)
            if (
                type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                    .FirstOrDefault(m => m.Name == name && m.GetParameters().Length <= 1) is
                { } method
            )
                return method;
        return null;
    }
}
