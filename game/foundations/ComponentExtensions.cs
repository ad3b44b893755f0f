/*
 * Turns a null look-up result into an exception, so callers use the returned component without a
 * null check. Both receivers, a component or a scene object, follow the same pattern.
 */
namespace Korvanth.Vashmere.Common;

/// <summary>Look-ups of components that an object's content guarantees: a missing one fails at once and by name.</summary>
public static class ComponentExtensions
{
    /// <summary>
    /// The constraint admits any reference type, so T may also be an interface.
    /// </summary>
    public static T GetRequireComponent<T>(this Component component)
        where T : class => component.GetComponent<T>() ?? throw new RequireComponentMissingException(component, typeof(T));

    public static T GetRequireComponent<T>(this SceneObject o)
        where T : class => o.GetComponent<T>() ?? throw new RequireComponentMissingException(o, typeof(T));

    public static T GetRequireComponentInChildren<T>(this Component component)
        where T : class => component.GetComponentInChildren<T>() ?? throw new RequireComponentMissingException(component, typeof(T));

    public static T GetRequireComponentInChildren<T>(this SceneObject o)
        where T : class => o.GetComponentInChildren<T>() ?? throw new RequireComponentMissingException(o, typeof(T));
}

/// <summary>
/// Derives from InvalidOperationException, so handlers of that type catch it too. The message joins
/// the searched object's text and the wanted type.
/// </summary>
public sealed class RequireComponentMissingException(EngineObject searched, Type type)
    : InvalidOperationException($"{searched} not define require component {type}");
