namespace Korvanth.Workshop;

/// <summary>Assets that are made when somebody first asks for their path. Each class of this kind is found by itself.</summary>
public abstract class ComputedAssets : IAssetSource
{
    private readonly Dictionary<string, (Type Type, Func<EngineObject?> Make)> _all = [];

    IEnumerable<(string Path, Type Type)> IAssetSource.Assets => _all.Select(a => (a.Key, a.Value.Type));

    EngineObject? IAssetSource.Make(string path) => _all[path].Make();

    protected void Add<T>(string path, Func<T?> make)
        where T : EngineObject => _all.Add(path, (typeof(T), make));

    /// <summary>A template called like the last part of its path.</summary>
    /// <param name="exists">asked when somebody wants it, where that cannot be known before</param>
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

    /// <summary>The four finenesses of one material: "…_PBR", "…_BumpedSpecular", "…_BumpedDiffuse" and "…_Diffuse".</summary>
    protected void AddLooks(string path, Action<Material> paint)
    {
        foreach (var look in (ReadOnlySpan<string>)["PBR", "BumpedSpecular", "BumpedDiffuse", "Diffuse"])
            Add(
                $"{path}_{look}",
                () =>
                {
                    var material = new Material(Shader.Find(look == "PBR" ? "Pbr" : look)!);
                    paint(material);
                    return material;
                }
            );
    }
}
