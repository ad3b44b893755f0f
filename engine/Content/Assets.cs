namespace Korvanth.Engine;

/// <summary>Loads assets from the content folder by path: <c>content/Weapons/AKR/AKR_Model.xml</c> is "Weapons/AKR/AKR_Model".</summary>
public static class Assets
{
    private static readonly PerApp<AssetStore> _store = new(() => new AssetStore());

    internal static AssetStore Store => _store.Value;

    /// <summary>Returns null if there is no such asset. For a component type, returns this component of the template's root.</summary>
    public static T? Load<T>(string path)
        where T : class => (T?)Store.Load(path, typeof(T));

    /// <summary>Loads all assets of this type in a folder and its subfolders, sorted by path.</summary>
    public static T[] LoadAll<T>(string folder)
        where T : class => [.. Store.LoadAll(folder, typeof(T)).Cast<T>()];

    /// <summary>Loads an asset in the background.</summary>
    public static AssetRequest<T> LoadAsync<T>(string path)
        where T : class => new(path);

    /// <summary>
    /// Reads the texts of folders on other cores, and looks up the classes that they name. For the program's start, when the main thread
    /// opens the window.
    /// </summary>
    public static void ReadAhead(params string[] folders) =>
        Task.Run(() =>
            ContentFolder
                .At(null)
                .Entries.Where(entry => folders.Any(folder => entry.Path.StartsWith(folder + "/", StringComparison.Ordinal)))
                .AsParallel()
                .ForAll(entry =>
                {
                    foreach (var name in entry.Element.DescendantsAndSelf().Select(element => element.Name.LocalName).Distinct())
                        if (ContentTypes.Find(name, typeof(Component)) is { } type)
                            (_, _) = (ContentMember.Of(type), ComponentKind.Of(type));
                })
        );

    /// <summary>The lines of a table. Its name includes the extension: "tables/items.csv".</summary>
    public static string[] Lines(string file) => Store.Lines(file);

    /// <summary>The content of a binary file. Its name includes the extension: "Levels/Saltgate/Photograph.jpg".</summary>
    public static byte[] Bytes(string file) => Store.Bytes(file);

    /// <summary>The program has a component with this name. Check it before generated content uses one.</summary>
    public static bool Knows(string component) => ContentTypes.Find(component, typeof(Component)) != null;

    public static void AddSource(IAssetSource source) => Store.Add(source);

    /// <summary>
    /// Adds every class that derives from this type, so that new ones need no registration. Each is created once for all clients, so it must
    /// not keep anything that belongs to one of them.
    /// </summary>
    public static void AddSources<T>()
        where T : IAssetSource => Store.AddAll(typeof(T));

    /// <summary>The next load returns a new object. Existing references remain valid.</summary>
    public static void Unload(EngineObject asset) => Store.Forget(asset);

    /// <summary>Releases all assets that are no longer used. Call it at a suitable moment, such as a change of levels.</summary>
    public static void ReleaseUnused() => Store.ReleaseUnused();
}

/// <summary>An asset that is being loaded. Reading <see cref="Result"/> early waits for it.</summary>
public sealed class AssetRequest<T> : Operation
    where T : class
{
    private readonly string _path;
    private readonly Task _reading;
    private T? _result;
    private bool _isLoaded;

    internal AssetRequest(string path)
    {
        _path = path;
        var store = Assets.Store;
        _reading = Background.Run(() => store.Prepare(path));
    }

    public override bool IsDone => _isLoaded || _reading.IsCompleted;

    public override float Progress => IsDone ? 1 : 0;

    public T? Result
    {
        get
        {
            if (!_isLoaded)
                _result = Assets.Load<T>(_path);
            _isLoaded = true;
            return _result;
        }
    }
}
