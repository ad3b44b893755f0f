namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>Extends the inspection screen, for example with buttons. It is a component of the screen's object.</summary>
public interface IInspectControllerCustomization
{
    /// <summary>Called once, when the screen is initialized.</summary>
    void Init();

    /// <summary>Called when the item is visible.</summary>
    void OnOpen();
    void OnClose();
}

/// <typeparam name="T">The concrete class itself.</typeparam>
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
