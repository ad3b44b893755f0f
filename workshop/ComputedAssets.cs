namespace Korvanth.Workshop;

/// <summary>Assets that are made when something first loads them. All classes that derive from this one are found automatically.</summary>
public abstract class ComputedAssets : IAssetSource
{
    private readonly Dictionary<string, (Type Type, Func<EngineObject?> Make)> _all = [];

    IEnumerable<(string Path, Type Type)> IAssetSource.Assets => _all.Select(a => (a.Key, a.Value.Type));

    EngineObject? IAssetSource.Make(string path) => _all[path].Make();

    protected void Add<T>(string path, Func<T?> make)
        where T : EngineObject => _all.Add(path, (typeof(T), make));

    /// <summary>Adds a template. It is named after the last part of its path.</summary>
    /// <param name="exists">Tells whether the template exists. For paths where this is not known in advance.</param>
    protected void AddModel(string path, Action<SceneObject> build, Func<bool>? exists = null) =>
        Add(
            path,
            () =>
            {
                if (exists?.Invoke() == false)
                    return null;
                var model = SceneObject.Template(path[(path.LastIndexOf('/') + 1)..]);
                build(model);
                return model;
            }
        );

    /// <summary>Adds a material in its four qualities.</summary>
    protected void AddLooks(string path, Action<Material> paint)
    {
        foreach (var (look, shader) in AssetNames.Looks.Zip([Shader.Diffuse, Shader.BumpedDiffuse, Shader.BumpedSpecular, Shader.Pbr]))
            Add(
                path + look,
                () =>
                {
                    var material = new Material(shader);
                    paint(material);
                    return material;
                }
            );
    }
}
