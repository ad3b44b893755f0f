using System.Runtime.CompilerServices;

namespace Korvanth.Engine;

/// <summary>
/// Base of scene objects, components and assets. A destroyed object equals null, although its C# fields remain readable and it can still be
/// a key of a dictionary. Compare with <c>== null</c>, never with <c>is null</c>.
/// </summary>
public abstract class EngineObject
{
    private string _name = "";

    public virtual string Name
    {
        get => _name;
        set => _name = value;
    }

    /// <summary>True if the object equals null.</summary>
    internal bool IsGone { get; set; }

    /// <summary>The copy of the object while its tree is copied.</summary>
    internal EngineObject? Twin;

    /// <summary>
    /// Destroys the object and everything below it at the end of this frame. Until then it can be used, but its methods are no longer
    /// called.
    /// </summary>
    public static void Destroy(EngineObject? o)
    {
        if (o != null)
            World.Current.Doom(o);
    }

    /// <summary>Destroys the object before the call returns.</summary>
    public static void DestroyNow(EngineObject? o)
    {
        if (o != null)
            World.Current.DestroyNow(o);
    }

    /// <summary>
    /// Copies an object with everything below it, or an asset. For a component, its whole object is copied. The copy becomes the last
    /// sibling.
    /// </summary>
    /// <param name="keepWorld">True keeps the position in the world, false the local one.</param>
    public static T Clone<T>(T o, Transform? parent = null, bool keepWorld = false)
        where T : EngineObject
    {
        o.NeedsLife();
        if (o is not (SceneObject or Component))
            return Cloning.CopyAsset(o);
        var copy = Cloning.CopyTree(o);
        var top = copy as SceneObject ?? ((Component)(EngineObject)copy).SceneObject;
        top.Transform.Enter(parent, keepWorld);
        return copy;
    }

    /// <summary>Releases resources of a destroyed asset that the garbage collector does not free.</summary>
    internal virtual void Free() { }

    internal void NeedsLife([CallerMemberName] string call = "")
    {
        if (IsGone)
            throw new DestroyedException($"{this} has been destroyed; it cannot be asked for {call}.");
    }

    public static bool operator ==(EngineObject? a, EngineObject? b) =>
        a is null || a.IsGone ? b is null || b.IsGone : ReferenceEquals(a, b);

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"{Name} ({GetType().Name})";
}

/// <summary>A destroyed object was used.</summary>
public sealed class DestroyedException(string message) : InvalidOperationException(message);

public static class Life
{
    /// <summary>The object exists. For references whose type is an interface or a type parameter.</summary>
    public static bool IsAlive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this object? o) =>
        o is EngineObject e ? !e.IsGone : o is not null;

    /// <summary>Returns null for a destroyed object, so that <c>?.</c> and <c>??</c> work correctly.</summary>
    public static T? IfAlive<T>(this T? o)
        where T : EngineObject => o == null ? null : o;
}
