/*
 * Wraps the engine's component lookups so that a null result becomes an exception at the place of
 * the search, and callers can use the result without a null check.
 */
namespace Korvanth.Vashmere.Common;

/// <summary>Finds components that must exist. If one is missing, the exception names it.</summary>
public static class ComponentExtensions
{
    /// <summary>
    /// The constraint only asks for a reference type, so T can also be an interface.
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
/// Handlers of InvalidOperationException catch this too.
/// </summary>
public sealed class RequireComponentMissingException(EngineObject searched, Type type)
    : InvalidOperationException($"{searched} not define require component {type}");
