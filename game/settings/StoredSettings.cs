using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Settings;

/// <summary>Holds the one live record of a group of settings. The record is the truth for the running game, whatever becomes of its storing.</summary>
/// <typeparam name="TManager">The manager itself.</typeparam>
public abstract class StoredSettings<TManager, TSettings> : Component
    where TManager : StoredSettings<TManager, TSettings>
    where TSettings : class
{
    private static readonly PerApp<TManager?> _instance = new();

    private IKeyValueStorage _storage = null!;
    private string _saveKey = null!;

    public static bool HasInstance => _instance.Value != null;

    public static TManager Instance =>
        HasInstance ? _instance.Value! : throw new InvalidOperationException($"{typeof(TManager).Name} is not initialized");

    /// <summary>Screens edit this very record and then save it.</summary>
    public TSettings Settings { get; private set; } = null!;

    protected abstract string BaseKey { get; }

    protected abstract TSettings Defaults { get; }

    public void Init(IKeyValueStorage fileStorage)
    {
        ArgumentNullException.ThrowIfNull(fileStorage);
        _instance.Value = (TManager)this;
        _storage = fileStorage;
        Settings = DeviceInfo.LoadSettings(fileStorage, BaseKey, Defaults, out _saveKey);
        OnLoaded();
    }

    protected virtual void OnLoaded() { }

    protected void Replace(TSettings settings) => Settings = settings;

    protected IEnumerator Store() => _storage.Save(_saveKey, Settings);

    protected override void OnDestroyed()
    {
        if (_instance.Value == this)
            _instance.Value = null;
    }
}

/// <summary>Settings whose listeners take the whole record after every save.</summary>
public abstract class AnnouncedSettings<TManager, TSettings> : StoredSettings<TManager, TSettings>
    where TManager : AnnouncedSettings<TManager, TSettings>
    where TSettings : class
{
    public event Action<TSettings>? SettingsChanged;

    /// <summary>Listeners hear of the record before it is stored.</summary>
    public virtual IEnumerator Save(TSettings model)
    {
        Replace(model);
        foreach (var listener in Delegate.EnumerateInvocationList(SettingsChanged))
            try
            {
                listener(model);
            }
            catch (Exception failure)
            {
                // What the player has chosen is stored whatever a screen makes of it.
                EngineLog.Exception(failure, this);
            }
        yield return Store();
    }
}
