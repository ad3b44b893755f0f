using Korvanth.Base;

namespace Korvanth.Zenk;

/// <summary>
/// A part of what the backend knows, kept ready for the screens. The entry object calls these steps in a fixed order: all load side by
/// side, then each in turn does what needs the others, then each listens to the server; events wait until all are done.
/// </summary>
public abstract class Service
{
    /// <summary>Those parts of the service that hear the server's events, from the end of loading until the connection ends.</summary>
    protected virtual object[] Listeners => [];

    public virtual void BindEvents()
    {
        foreach (var listener in Listeners)
            ZenkPlayerApi.Instance.AddEventListener(listener);
    }

    /// <summary>Fetches what the service keeps. Runs on a worker thread at every sign-in and reconnection and may block.</summary>
    public abstract void Load();

    public virtual void PostLoad() { }

    public virtual void UnbindEvents()
    {
        foreach (var listener in Listeners)
            ZenkPlayerApi.Instance.RemoveEventListener(listener);
    }

    /// <summary>Drops what belongs to the connection. It must not call the backend: the connection may be gone already.</summary>
    public virtual void Unload() { }

    public abstract void Destroy();
}

/// <summary>A service that the running client has once: <c>ZenkSettingsService.Instance</c>.</summary>
/// <typeparam name="T">The service itself.</typeparam>
public abstract class ZenkService<T> : Service
    where T : ZenkService<T>
{
    private static readonly PerApp<T?> _instance = new();

    /// <summary>Null before the client is initialised and after it is destroyed.</summary>
    public static T? Instance => _instance.Value;

    protected ZenkService() => _instance.Value = (T)this;

    public override void Destroy() => _instance.Value = null;
}
