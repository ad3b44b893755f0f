using Korvanth.Zenk.Storage;

namespace Korvanth.Vashmere.Settings;

/// <summary>Holds and stores a group of settings. The game always uses the settings in memory, even if storing them fails.</summary>
/// <typeparam name="TManager">The concrete class itself.</typeparam>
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

    /// <summary>The current settings. Screens change this object and then save it.</summary>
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

/// <summary>Settings that raise an event after every change.</summary>
public abstract class AnnouncedSettings<TManager, TSettings> : StoredSettings<TManager, TSettings>
    where TManager : AnnouncedSettings<TManager, TSettings>
    where TSettings : class
{
    public event Action<TSettings>? SettingsChanged;

    private static readonly Log _log = Log.GetLogger(typeof(TManager));

    /// <summary>Raises <see cref="SettingsChanged"/> and then stores the settings.</summary>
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
                // A failing listener must not prevent the settings from being stored.
                _log.Error(failure, this);
            }
        yield return Store();
    }
}
