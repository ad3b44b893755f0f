using Korvanth.Engine.Animation;
using Korvanth.Workshop.Items;

namespace Korvanth.Workshop.Weapons;

/// <summary>
/// The assets that are made from the recipes of weapons: "Weapons/AKR/AKR_Hold" with the poses, the meshes, materials and fixed points of
/// the model, its picture, and "Icons/Weapons/AKR" with its white outline.
/// </summary>
public sealed class Arsenal : ComputedAssets
{
    /// <summary>The first-person model has one level of detail, the one that others see has two.</summary>
    private static readonly string[] _levels = [AssetNames.WeaponLod(0, 0), AssetNames.WeaponLod(1, 0), AssetNames.WeaponLod(1, 1)];

    /// <summary>The parts that can have stickers and charms, with the name of the part.</summary>
    private static readonly (ModelPart Part, string Name)[] _walls =
    [
        (ModelPart.Weapon, ""),
        (ModelPart.Gunlock1, "Gunlock"),
        (ModelPart.Magazine1, "Magazine"),
    ];

    private const int IconHeight = 96;

    /// <summary>All clients use the same holds, because each remembers the clips that were played with it.</summary>
    private readonly Fleeting<string, Hold> _holds = new(Holds.Make);

    public Arsenal()
    {
        foreach (var recipe in Assets.LoadAll<WeaponRecipe>("Weapons"))
        {
            var name = recipe.Name;
            var path = $"Weapons/{name}/{name}";
            Add(path + AssetNames.Hold, () => _holds[name]);
            AddModel(path + AssetNames.Model, m => WeaponShapes.BuildWithPoints(SceneObject.Template("LOD0", m), Armoury.Get(name)));
            for (int i = 0; i < _levels.Length; i++)
            {
                var level = i;
                AddModel(path + _levels[level], m => WeaponShapes.Build(m, Armoury.Get(name), level));
                AddModel(path + _levels[level] + AssetNames.Whole, m => WeaponShapes.BuildWhole(m, Armoury.Get(name), level));
            }
            AddLooks(path, _ => { });
            Add(
                path + AssetNames.Preview,
                () =>
                    LatePictures.Current.Keep(
                        $"Weapon-{name}",
                        () => Armoury.TextOf(recipe),
                        256,
                        256,
                        () => ItemPictures.Weapon(name).Upright()
                    )
            );
            Add(IconPathOf(name), () => new Sprite(IconOf(recipe)));
            foreach (var (part, partName) in _walls)
            {
                for (int i = 0; i < recipe.Stickers.Length; i++)
                {
                    var slot = i;
                    AddModel(
                        path + AssetNames.Sticker(slot + 1, partName),
                        m => WeaponShapes.Show(m, Armoury.Get(name).Stickers[slot].Mesh),
                        () => Armoury.Get(name).Stickers[slot].Part == part
                    );
                }
                if (recipe.Stickers.Length > 0 && part != ModelPart.Magazine1)
                    AddModel(
                        path + AssetNames.CharmJoint(partName),
                        m => WeaponShapes.BuildCharmJoint(m, Armoury.Get(name)),
                        () => Armoury.Get(name).CharmPart == part
                    );
            }
        }
    }

    public static string IconPathOf(string weapon) => $"Icons/Weapons/{weapon}";

    private Texture IconOf(WeaponRecipe recipe)
    {
        var name = recipe.Name;
        var width = recipe.IconWidth > 0 ? (int)(IconHeight * recipe.IconWidth) : IconWidth(recipe.Hold);
        return LatePictures.Current.Keep(
            $"Icon-{name}",
            () => Armoury.TextOf(recipe),
            width,
            IconHeight,
            () => WeaponIcon.Make(name, IconHeight, width).Upright()
        );
    }

    /// <summary>The width of the icon. All weapons that are held alike have the same width, so that their icons line up.</summary>
    private static int IconWidth(string hold) =>
        hold switch
        {
            "Grenade" or "Bomb" or "Cutter" => IconHeight,
            "Pistol" => IconHeight * 2,
            _ => IconHeight * 3,
        };
}
