namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Something that the inspection can do beside showing an item. It stands on the screen's own object.</summary>
public interface IInspectControllerCustomization
{
    /// <summary>Once.</summary>
    void Init();

    /// <summary>The item is seen.</summary>
    void OnOpen();
    void OnClose();
}

/// <typeparam name="T">The concrete class itself, of which there is one.</typeparam>
public abstract class InspectControllerCustomization<T> : Component, IInspectControllerCustomization
    where T : InspectControllerCustomization<T>
{
    private static readonly PerApp<T?> _instance = new();

    public static T? Instance => _instance.Value == null ? null : _instance.Value;

    protected override void OnCreated() => _instance.Value = (T)this;

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
    }

    public abstract void Init();
    public abstract void OnOpen();
    public abstract void OnClose();
}
