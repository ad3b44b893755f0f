using Korvanth.Workshop.Items;

namespace Korvanth.Workshop.Weapons;

/// <summary>
/// The assets that are made from the recipes of weapons: "Weapons/AKR/AKR_Hold" with the poses, the meshes, materials and fixed points of
/// the model, its picture, and "Icons/Weapons/AKR" with its white outline.
/// </summary>
public sealed class Arsenal : ComputedAssets
{
    /// <summary>The first-person model has one level of detail, the one that others see has two.</summary>
    private static readonly string[] _levels = ["L0_LOD0", "L1_LOD0", "L1_LOD1"];

    /// <summary>The parts that can have stickers and charms, with the ending of the model's name.</summary>
    private static readonly (ModelPart Part, string End)[] _walls =
    [
        (ModelPart.Weapon, ""),
        (ModelPart.Gunlock1, "_Gunlock"),
        (ModelPart.Magazine1, "_Magazine"),
    ];

    private const int IconHeight = 96;

    private readonly LatePictures _pictures = LatePictures.Current;

    public Arsenal()
    {
        foreach (var recipe in Assets.LoadAll<WeaponRecipe>("Weapons"))
        {
            var name = recipe.Name;
            var path = $"Weapons/{name}/{name}";
            Add($"{path}_Hold", () => Holds.Make(name));
            AddModel($"{path}_Model", m => WeaponShapes.BuildWithPoints(SceneObject.Template("LOD0", m), Armoury.Get(name)));
            for (int i = 0; i < _levels.Length; i++)
            {
                var level = i;
                AddModel($"{path}_Model/{_levels[level]}", m => WeaponShapes.Build(m, Armoury.Get(name), level));
                AddModel($"{path}_Model/{_levels[level]}_C", m => WeaponShapes.BuildWhole(m, Armoury.Get(name), level));
            }
            AddLooks(path, _ => { });
            Add(
                $"{path}_Preview",
                () => _pictures.Keep($"Weapon-{name}", () => Armoury.TextOf(recipe), 256, 256, () => ItemPictures.Weapon(name).Upright())
            );
            Add($"Icons/Weapons/{name}", () => new Sprite(IconOf(recipe)));
            foreach (var (part, end) in _walls)
            {
                for (int i = 0; i < recipe.Stickers.Length; i++)
                {
                    var slot = i;
                    AddModel(
                        $"{path}_Model/Sticker{slot + 1}{end}",
                        m => WeaponShapes.Show(m, Armoury.Get(name).Stickers[slot].Mesh),
                        () => Armoury.Get(name).Stickers[slot].Part == part
                    );
                }
                if (recipe.Stickers.Length > 0 && part != ModelPart.Magazine1)
                    AddModel(
                        $"{path}_Model/CharmJoint{end}",
                        m => WeaponShapes.BuildCharmJoint(m, Armoury.Get(name)),
                        () => Armoury.Get(name).CharmPart == part
                    );
            }
        }
    }

    private Texture IconOf(WeaponRecipe recipe)
    {
        var name = recipe.Name;
        var width = recipe.IconWidth > 0 ? (int)(IconHeight * recipe.IconWidth) : IconWidth(recipe.Hold);
        return _pictures.Keep(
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
