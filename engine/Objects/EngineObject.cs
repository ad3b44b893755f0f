using System.Runtime.CompilerServices;

namespace Korvanth.Engine;

/// <summary>
/// Scene objects, components and assets. A destroyed one equals null, though its C# fields stay readable and it stays a valid
/// key of a dictionary. So test with <c>== null</c>, never with <c>is null</c>.
/// </summary>
public abstract class EngineObject
{
    private string _name = "";

    public virtual string Name
    {
        get => _name;
        set => _name = value;
    }

    /// <summary>True once the object equals null.</summary>
    internal bool IsGone { get; set; }

    /// <summary>Its copy, while the tree around it is being copied.</summary>
    internal EngineObject? Twin;

    /// <summary>Destroys the object at the end of this frame, with everything below it. Until then it can be found and used, but no hook runs on it.</summary>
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

    /// <summary>Copies an object with everything below it (a component's: that of its object), or an asset. The copy comes last among its siblings.</summary>
    /// <param name="keepWorld">True keeps the place in the world, false the place beside the parent.</param>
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

    /// <summary>Gives back what the collector does not free, when an asset is destroyed.</summary>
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

/// <summary>Something was asked of an object that has been destroyed.</summary>
public sealed class DestroyedException(string message) : InvalidOperationException(message);

public static class Life
{
    /// <summary>Whether a reference whose type hides what it is (an interface, a type parameter) still leads to something that exists.</summary>
    public static bool IsAlive([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] this object? o) =>
        o is EngineObject e ? !e.IsGone : o is not null;

    /// <summary>None in place of a destroyed one, so that <c>?.</c> and <c>??</c> are right behind it.</summary>
    public static T? IfAlive<T>(this T? o)
        where T : EngineObject => o == null ? null : o;
}
