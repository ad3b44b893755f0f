/*
 * Turns content entries and computed sources into engine objects and keeps them, so that later
 * requests find the same object until it is forgotten or released. A request by path asks the
 * folder's entries first and then the catalogues in the order in which they were added. Gives
 * checks the type before anything is loaded, and As picks the object or one of its components
 * afterwards. Entries are built by LoadOwn and Read, computed assets by Make. While an entry is
 * being read it is listed in _underWay, so that Template does not copy it half finished.
 */
using System.Collections.Concurrent;
using System.Xml.Linq;

namespace Korvanth.Engine;

/// <summary>The loaded assets of a client.</summary>
internal sealed class AssetStore
{
    /// <summary>The catalogues of the program's own sources. They are long, so all clients with the same content share them.</summary>
    private static readonly Shared<(ContentFolder Folder, Type Kind), AssetCatalogue> _ownSources = new(static key => new AssetCatalogue([
        .. ContentTypes.Of(key.Kind).Select(kind => (IAssetSource)Activator.CreateInstance(kind)!),
    ]));

    /// <summary>
    /// Static and without a store of its own, so it loads through the store that Assets.Store gives
    /// at that moment.
    /// </summary>
    private static readonly Fleeting<ContentEntry, EngineObject> _constants = new(static entry => Assets.Store.LoadOwn(entry));

    private readonly ContentFolder _folder = ContentFolder.At(App.CurrentOrNone?.Options.ContentFolder);
    private readonly KeptAssets<ContentEntry> _loaded = new();
    /// <summary>
    /// The entries that LoadOwn is reading now. Load ignores this and may return an unfinished
    /// asset, but Template must not copy one.
    /// </summary>
    private readonly ConcurrentDictionary<ContentEntry, bool> _underWay = [];
    private readonly List<AssetCatalogue> _computed = [];
    /// <summary>
    /// Computed assets, and scenes written by other assets. The type is part of the key because one
    /// path can give several types.
    /// </summary>
    private readonly KeptAssets<(string Path, Type Type)> _made = new();

    public IReadOnlyList<ContentEntry> Entries => _folder.Entries;

    /// <summary>Includes written and computed assets.</summary>
    public IEnumerable<string> Paths => _folder.Entries.Select(e => e.Path).Concat(ComputedPaths).Distinct().Order(StringComparer.Ordinal);

    public string[] Lines(string file) => _folder.Lines(file);

    public byte[] Bytes(string file) => _folder.Bytes(file);

    /// <summary>
    /// Returns the first asset that fits, or null. An entry whose type cannot fit is skipped
    /// without being loaded.
    /// </summary>
    public object? Load(string path, Type type)
    {
        foreach (var entry in _folder.At(path))
            if (Gives(entry, type) && As(Load(entry), type) is { } found)
                return found;
        foreach (var catalogue in _computed)
        foreach (var (source, made) in catalogue.At(path))
            if (Gives(made, type) && As(Make(path, source, made), type) is { } found)
                return found;
        return null;
    }

    public IEnumerable<object> LoadAll(string folder, Type type)
    {
        // The slash keeps "Icons" from matching "IconsOld/A". An empty folder matches every path.
        var start = folder.Length == 0 || folder.EndsWith('/') ? folder : folder + "/";
        var paths = _folder
            .Entries.Where(e => e.Path.StartsWith(start, StringComparison.Ordinal) && Gives(e, type))
            .Select(e => (e.Path, Load: (Func<object?>)(() => As(Load(e), type))));
        var computed =
            from catalogue in _computed
            from path in catalogue.Paths
            where path.StartsWith(start, StringComparison.Ordinal)
            from one in catalogue.At(path)
            where Gives(one.Type, type)
            select (path, Load: (Func<object?>)(() => As(Make(path, one.Source, one.Type), type)));
        // Sorting comes before loading, so the assets are loaded in the order of their paths.
        // Those that turn out to be null are dropped, and the array makes sure that loading is
        // done on return.
        return paths.Concat(computed).OrderBy(p => p.Item1, StringComparer.Ordinal).Select(p => p.Load()).OfType<object>().ToArray();
    }

    /// <summary>Can be called on any thread. Does everything that needs no engine objects.</summary>
    public void Prepare(string path)
    {
        foreach (var entry in _folder.At(path))
            _ = entry.Element;
    }

    /// <summary>Can be called on any thread. Prepares an asset and everything that it refers to.</summary>
    public void PrepareAll(ContentEntry first)
    {
        // An attribute refers to an entry if its whole value is the path of one. Known entries are
        // not pushed again, so the loop ends even if two of them refer to each other.
        var known = new HashSet<ContentEntry> { first };
        var rest = new Stack<ContentEntry>(known);
        while (rest.TryPop(out var entry))
            foreach (var attribute in entry.Element.DescendantsAndSelf().Attributes())
            foreach (var named in _folder.At(attribute.Value))
                if (known.Add(named))
                    rest.Push(named);
    }

    /// <summary>Finds a scene by its path or by the last part of it.</summary>
    public ContentEntry FindScene(string name)
    {
        // "Menu" finds "Menu" and "UI/Menu", but not "UI/MainMenu". An exact path has no priority:
        // if both of the first two exist, the name is ambiguous.
        var found = _folder
            .Entries.Where(e => (e.Path == name || e.Path.EndsWith("/" + name, StringComparison.Ordinal)) && IsScene(e))
            .ToArray();
        return found.Length switch
        {
            1 => found[0],
            0 => throw new ArgumentException(
                $"There is no scene \"{name}\"{Names.Suggest(name, _folder.Entries.Where(IsScene).Select(e => e.Path))}"
            ),
            _ => throw new ArgumentException($"Several scenes are called \"{name}\": {string.Join(", ", found.Select(e => e.Path))}"),
        };
    }

    /// <summary>
    /// Also true for an asset that is not a scene itself but can write one.
    /// </summary>
    private static bool IsScene(ContentEntry entry) =>
        entry.Root == "Scene" || Makes(entry.Root) is { } made && made.IsAssignableTo(typeof(IWritesScene));

    /// <summary>The template from which a scene is copied.</summary>
    public SceneTemplate Scene(ContentEntry entry)
    {
        var asset = Load(entry);
        if (asset is SceneTemplate written)
            return written;
        // The asset writes its scene once. The template is kept under the same path with its own
        // type, beside the asset in _loaded.
        if (_made.Find((entry.Path, typeof(SceneTemplate))) is { } there)
            return (SceneTemplate)there;
        var source = (IWritesScene)asset;
        var reader = new ContentReader(entry.File);
        var template = new TemplateReader(reader);
        var made = template.BuildScene(source.WriteScene(), entry.Path);
        made.Surroundings = source.Surroundings;
        template.Fill();
        reader.End();
        // Kept last, so a failure above leaves no half-filled template and the next call builds it
        // again.
        _made.Keep((entry.Path, typeof(SceneTemplate)), made);
        return made;
    }

    public void Add(IAssetSource source) => _computed.Add(new AssetCatalogue([source]));

    public void AddAll(Type kind) => _computed.Add(_ownSources[(_folder, kind)]);

    private IEnumerable<string> ComputedPaths => _computed.SelectMany(catalogue => catalogue.Paths);

    /// <summary>
    /// The asset may be in either store, as a loaded entry or as a computed one.
    /// </summary>
    public void Forget(EngineObject asset)
    {
        _loaded.Forget(asset);
        _made.Forget(asset);
    }

    public void ReleaseUnused()
    {
        _loaded.Release();
        _made.Release();
    }

    /// <summary>The end of the error message for a missing asset.</summary>
    public string Suggest(string path, Type type) =>
        Names.Suggest(path, _folder.Entries.Where(e => Gives(e, type)).Select(e => e.Path).Concat(ComputedPaths));

    /// <summary>Returns a copy of a template for another asset. Throws an exception while the template is still incomplete.</summary>
    public SceneObject? Template(string path)
    {
        // A copy would freeze the template in its unfinished state, so a template that is reached
        // again while it is being read is an error. Paths without an "Object" entry go on to the
        // general search, which includes computed ones.
        foreach (var entry in _folder.At(path))
            if (entry.Root == "Object")
                return _underWay.ContainsKey(entry) ? throw new FormatException("it would contain itself") : (SceneObject)Load(entry);
        return Load(path, typeof(SceneObject)) as SceneObject;
    }

    /// <summary>
    /// Finds an asset as soon as Read has kept it, even before its fields are set. That is how
    /// references in a circle come to an end.
    /// </summary>
    public EngineObject Load(ContentEntry entry)
    {
        if (_loaded.Find(entry) is { } there)
            return there;
        // Also true for "Object", "Scene" and unknown roots if no type is found for them. Read
        // handles these cases.
        if (Makes(entry.Root)?.IsAssignableTo(typeof(IConstantAsset)) != true)
            return LoadOwn(entry);
        var constant = _constants[entry];
        // The constant may have been loaded through another store, so this one has to keep it too.
        _loaded.Keep(entry, constant);
        return constant;
    }

    private EngineObject LoadOwn(ContentEntry entry)
    {
        var reader = new ContentReader(entry.File);
        // Registered before its fields are set, so that two assets can refer to each other.
        _underWay[entry] = true;
        try
        {
            var made = Read(entry, reader);
            reader.End();
            return made;
        }
        catch
        {
            // Read may have kept the asset before it failed. Without this, the next Load would
            // return it half filled.
            _loaded.Remove(entry);
            throw;
        }
        finally
        {
            _underWay.TryRemove(entry, out _);
        }
    }

    /// <summary>
    /// Templates and plain assets are created, kept and then filled, in this order, so that what
    /// they refer to can refer back to them.
    /// </summary>
    private EngineObject Read(ContentEntry entry, ContentReader reader)
    {
        var element = entry.Element;
        if (entry.Root is "Object" or "Scene")
        {
            var template = new TemplateReader(reader);
            EngineObject built = entry.Root == "Object" ? template.BuildObject(element) : template.BuildScene(element, entry.Path);
            _loaded.Keep(entry, built);
            template.Fill();
            return built;
        }
        var type = TypeOf(entry.Root);
        if (type == null)
            throw new ContentException(
                $"{entry.File}: there is no asset called {entry.Root}{Names.Suggest(entry.Root, ContentTypes.NamesOf(typeof(DataAsset)))}"
            );
        var made = Activator.CreateInstance(type, nonPublic: true)!;
        if (made is IRecipe recipe)
        {
            // A recipe needs its fields before it can make anything, so here the asset is kept
            // after filling, not before.
            reader.Fill(recipe, element);
            reader.End();
            return Keep(entry, recipe.Make(entry.Path));
        }
        var asset = Keep(entry, (EngineObject)made);
        reader.Fill(asset, element);
        return asset;
    }

    private EngineObject Keep(ContentEntry entry, EngineObject asset)
    {
        // "Icons/SiteA" gives "SiteA". Without a slash the index is -1, and the whole path is the
        // name.
        asset.Name = entry.Path[(entry.Path.LastIndexOf('/') + 1)..];
        _loaded.Keep(entry, asset);
        return asset;
    }

    /// <summary>
    /// Judges by the root alone, without loading. An "Object" passes for any component or interface
    /// type, because its components are known only after loading. As then has the last word.
    /// </summary>
    private static bool Gives(ContentEntry entry, Type type) =>
        entry.Root switch
        {
            "Object" => type == typeof(SceneObject)
                || type.IsAssignableTo(typeof(Component))
                || type.IsInterface
                || type == typeof(EngineObject),
            "Scene" => type.IsAssignableFrom(typeof(SceneTemplate)),
            _ => Makes(entry.Root) is { } made && type.IsAssignableFrom(made),
        };

    /// <summary>A request for a component type returns this component of the template.</summary>
    private static bool Gives(Type made, Type wanted) =>
        wanted.IsAssignableFrom(made) || made == typeof(SceneObject) && (wanted.IsAssignableTo(typeof(Component)) || wanted.IsInterface);

    /// <summary>Only those that were found. Others may be in an assembly that is loaded later.</summary>
    [PerProcess]
    private static readonly ConcurrentDictionary<string, Type> _types = [];

    private static Type? TypeOf(string root)
    {
        if (_types.TryGetValue(root, out var known))
            return known;
        // A recipe goes before an asset type of the same name: "Sign" finds SignRecipe first.
        var type = ContentTypes.Find(root + "Recipe", typeof(IRecipe)) ?? ContentTypes.Find(root, typeof(EngineObject));
        if (type != null)
            _types[root] = type;
        return type;
    }

    /// <summary>
    /// A recipe says what it makes through an instance, so one is created just to ask. Other types
    /// make themselves.
    /// </summary>
    private static readonly Shared<Type, Type> _makes = new(static type =>
        type.IsAssignableTo(typeof(IRecipe)) ? ((IRecipe)Activator.CreateInstance(type, nonPublic: true)!).Makes : type
    );

    private static Type? Makes(string root) => TypeOf(root) is { } type ? _makes[type] : null;

    /// <summary>
    /// Gives the asset itself if it fits, otherwise the first fitting component of a template,
    /// otherwise null.
    /// </summary>
    private static object? As(EngineObject? asset, Type type) =>
        asset is null || type.IsInstanceOfType(asset) ? asset
        : asset is SceneObject template ? template.Components.Find(type.IsInstanceOfType)
        : null;

    private EngineObject? Make(string path, IAssetSource source, Type type)
    {
        if (_made.Find((path, type)) is { } there)
            return there;
        var made = source.Make(path);
        // Nothing is kept for null, so the source is asked again next time.
        if (made is null)
            return null;
        made.Name = path[(path.LastIndexOf('/') + 1)..];
        _made.Keep((path, type), made);
        return made;
    }
}
