using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>The meshes for one sticker place of a weapon. There is one for each part of the weapon that the sticker covers.</summary>
public sealed class StickerSlotModels
{
    private static readonly (StickerModelPart On, WeaponPart Part)[] _parts =
    [
        (StickerModelPart.Default, WeaponPart.Weapon),
        (StickerModelPart.Gunlock, WeaponPart.Gunlock1),
        (StickerModelPart.Magazine, WeaponPart.Magazine1),
        // While a weapon is reloaded, two magazines are visible.
        (StickerModelPart.Magazine, WeaponPart.Magazine2),
    ];

    private readonly List<Shape> _shapes = [];

    private sealed record Shape(WeaponPart Part, MeshRenderer Renderer)
    {
        /// <summary>False if the weapon does not have this part.</summary>
        public bool IsAttached;
    }

    /// <summary>The current sticker.</summary>
    public InventoryId Sticker { get; private set; }

    /// <summary>Creates the meshes for a place. Returns null if the weapon has no such place.</summary>
    /// <param name="position">The number of the place, from 1.</param>
    public static StickerSlotModels? Create(Transform parent, WeaponId weapon, int position)
    {
        var slot = new StickerSlotModels();
        foreach (var (on, part) in _parts)
            if (WeaponResources.TryLoadStickerModel(weapon, position, on) is { } template)
                slot._shapes.Add(new(part, EngineObject.Clone(template, parent).GetRequireComponent<MeshRenderer>()));
        slot.Detach(parent);
        return slot._shapes.Count > 0 ? slot : null;
    }

    public void SetLayer(int layer)
    {
        foreach (var shape in _shapes)
            shape.Renderer.SceneObject.Layer = layer;
    }

    /// <summary>Attaches the meshes to the weapon. They stay hidden until <see cref="Show"/> is called.</summary>
    public void Attach(WeaponMap map, InventoryId sticker)
    {
        Sticker = sticker;
        foreach (var shape in _shapes)
            if (map.GetPart(shape.Part) is { } part)
            {
                shape.Renderer.Transform.SetParent(part.Transform, keepWorld: false);
                shape.IsAttached = true;
            }
    }

    public void Show(Material material)
    {
        foreach (var shape in _shapes)
        {
            shape.Renderer.Material = material;
            shape.Renderer.SceneObject.SetActive(shape.IsAttached);
        }
    }

    public void Detach(Transform parent)
    {
        Sticker = InventoryId.None;
        foreach (var shape in _shapes)
        {
            shape.IsAttached = false;
            shape.Renderer.SceneObject.SetActive(false);
            shape.Renderer.Transform.SetParent(parent, keepWorld: false);
        }
    }
}
