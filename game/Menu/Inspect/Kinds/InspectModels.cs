using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;
using Korvanth.Workshop.Items;

namespace Korvanth.Vashmere.Main.Inspect;

/// <summary>
/// Builds the models of the inspection screen from the game's meshes. Each model is centred, so that it turns around its middle.
/// </summary>
public sealed class InspectModels : ComputedAssets
{
    private const string Folder = "Inventory/Inspect/";

    /// <summary>Shows the left side of a weapon first, because stickers, kill counter and charm are there.</summary>
    private static readonly Quaternion _leftSideFirst = Maths.AngleAxis(180, Vector3.UnitY);

    /// <summary>Turns a mesh that faces the x axis towards the camera.</summary>
    private static readonly Quaternion _towardsCamera = Maths.AngleAxis(90, Vector3.UnitY);

    public InspectModels()
    {
        foreach (var id in WeaponResources.GetBaseWeaponIds())
            AddModel($"{Folder}Weapons/{id}", root => BuildWeapon(root, id));
        AddModel(Folder + "Gloves/Gloves", BuildGloves);
        AddModel(Folder + "Cases/Case", root => Build<InspectCase>(root, Folder + "Cases/CaseFittings", null));
        AddModel(Folder + "Cases/Box", root => Build<InspectCase>(root, Folder + "Cases/BoxFittings", null));
        AddModel(Folder + "Stickers/Sticker", root => Build<InspectSticker>(root, Folder + "Stickers/Sheet"));
        foreach (var badge in Item.All.Where(item => item.Kind == InventoryKind.Badge))
        {
            var path = Item.PathOf(badge.Kind, badge.Name);
            AddModel(path + "_Inspect", root => Build<InspectBadge>(root, path + AssetNames.Relief));
        }
    }

    private static void BuildWeapon(SceneObject root, WeaponId id)
    {
        root.AddComponent<InspectWeapon>().WeaponId = id;
        var model = EngineObject.Clone(WeaponResources.LoadModel(id).Transform.GetChild(0), root.Transform);
        var bounds = model.GetRequireComponent<MeshRenderer>().Mesh!.Bounds;
        for (var i = 0; i < model.ChildCount; i++)
            if (model.GetChild(i).GetComponent<MeshRenderer>() is { Mesh: { } mesh })
                bounds = bounds.Including(mesh.Bounds);
        Center(model, bounds, _leftSideFirst);
    }

    private static void BuildGloves(SceneObject root)
    {
        Build<InspectGloves>(root, Folder + "Gloves/Pair");
        var pair = root.Transform.GetChild(0);
        Center(pair, pair.GetRequireComponent<MeshRenderer>().Mesh!.Bounds, _towardsCamera);
    }

    private static void Center(Transform model, Box bounds, Quaternion turn) =>
        model.SetLocal(-Vector3.Transform(bounds.Center, turn), turn);

    /// <param name="meshes">The paths of the parts' meshes. Null creates a part without a mesh, which the item sets later.</param>
    private static void Build<TItem>(SceneObject root, params string?[] meshes)
        where TItem : InspectItem
    {
        root.AddComponent<TItem>();
        foreach (var path in meshes)
        {
            var renderer = SceneObject.Template("Part", root).AddComponent<MeshRenderer>();
            if (path != null)
                renderer.Mesh = ResourceLoader.Load<Mesh>(path);
            renderer.Material = new(Shader.Pbr);
        }
    }
}
