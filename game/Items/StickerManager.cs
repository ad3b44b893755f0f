using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>
/// Shows stickers on one weapon at a time: the first-person or the inspected one. Each place on each weapon has its own mesh, which follows
/// the weapon's surface. The sticker is only its material.
/// </summary>
public sealed class StickerManager : Singleton<StickerManager>
{
    private static readonly Log _log = Log.GetLogger(nameof(StickerManager));

    private readonly Dictionary<(WeaponId Weapon, byte Position), StickerSlotModels?> _slots = [];
    private readonly List<StickerSlotModels> _attached = [];
    private readonly Dictionary<InventoryId, Material> _materials = [];
    private readonly Queue<StickerDefinition> _queue = [];
    private Routine? _loader;
    private int _layer = Layers.Fps;

    protected override void Initialize() { }

    /// <param name="stickers">The stickers by their places on the weapon, from 1. They replace the current ones.</param>
    public void ApplyStickers(WeaponId weapon, WeaponMap map, Dictionary<byte, InventoryId> stickers)
    {
        DetachAll();
        if (!weapon.IsGun())
            return;
        foreach (var (position, sticker) in stickers)
        {
            if (SlotOf(weapon, position) is not { } slot)
            {
                _log.Error($"StickerPoint not found {position}", this);
                continue;
            }
            slot.Attach(map, sticker);
            _attached.Add(slot);
            if (_materials.TryGetValue(sticker, out var material))
                slot.Show(material);
            else
                Request(sticker);
        }
    }

    public void DetachAll()
    {
        foreach (var slot in _attached)
            slot.Detach(Transform);
        _attached.Clear();
    }

    /// <summary>Sets the layer of all stickers, so that the right camera draws them.</summary>
    public void SetLayer(int layer)
    {
        _layer = layer;
        foreach (var slot in _slots.Values)
            slot?.SetLayer(layer);
    }

    /// <summary>Returns the meshes for a place, and creates them on first use. Null if the weapon has no such place.</summary>
    private StickerSlotModels? SlotOf(WeaponId weapon, byte position)
    {
        if (_slots.TryGetValue((weapon, position), out var slot))
            return slot;
        slot = StickerSlotModels.Create(Transform, weapon, position);
        slot?.SetLayer(_layer);
        return _slots[(weapon, position)] = slot;
    }

    private void Request(InventoryId sticker)
    {
        if (!InventoryManager.Instance.IsSticker((int)sticker))
        {
            _log.Error($"Sticker {sticker} not found", this);
            return;
        }
        var definition = InventoryManager.Instance.GetStickerDefinition((int)sticker);
        if (_queue.Contains(definition))
            return;
        _queue.Enqueue(definition);
        if (_loader is not { IsRunning: true })
            _loader = StartRoutine(LoadQueuedMaterials());
    }

    private IEnumerator LoadQueuedMaterials()
    {
        while (_queue.TryPeek(out var sticker))
        {
            var loading = ItemResources.LoadPbrMaterialAsync(sticker);
            yield return loading;
            var material = ResourceLoader.ResultOf(loading);
            _queue.Dequeue();
            if (material == null)
            {
                _log.Error($"Stickers Material not loaded {sticker.Name}", this);
                continue;
            }
            _materials[sticker.Id] = material;
            foreach (var slot in _attached)
                if (slot.Sticker == sticker.Id)
                    slot.Show(material);
        }
    }
}
