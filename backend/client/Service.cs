using Korvanth.Base;

namespace Korvanth.Zenk;

/// <summary>
/// A service that loads data from the backend for the screens. The client calls these methods in a fixed order: all services load in
/// parallel, then they bind to each other one after the other, then they subscribe to the server. Events wait until all have finished.
/// </summary>
public abstract class Service
{
    /// <summary>The objects that receive the server's events until the connection ends.</summary>
    protected virtual object[] Listeners => [];

    public virtual void BindEvents()
    {
        foreach (var listener in Listeners)
            ZenkPlayerApi.Instance.AddEventListener(listener);
    }

    /// <summary>Loads the service's data. Runs on a worker thread at every sign-in and reconnection, and may block.</summary>
    public abstract void Load();

    public virtual void PostLoad() { }

    public virtual void UnbindEvents()
    {
        foreach (var listener in Listeners)
            ZenkPlayerApi.Instance.RemoveEventListener(listener);
    }

    /// <summary>Resets the data of the connection. It must not call the backend, because the connection may already be lost.</summary>
    public virtual void Unload() { }

    public abstract void Destroy();
}

/// <summary>A service of which the client has one instance, such as <c>ZenkSettingsService.Instance</c>.</summary>
/// <typeparam name="T">The class of the service.</typeparam>
public abstract class ZenkService<T> : Service
    where T : ZenkService<T>
{
    private static readonly PerApp<T?> _instance = new();

    /// <summary>Null before the client is initialised and after it is destroyed.</summary>
    public static T? Instance => _instance.Value;

    protected ZenkService() => _instance.Value = (T)this;

    public override void Destroy() => _instance.Value = null;
}
