using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>
/// Puts stickers on the one weapon that is looked at. Each place on each weapon has a shape made for it, so that only the picture is
/// chosen here; shapes hang on the parts that they lie on and move with them.
/// </summary>
public sealed class StickerManager : Singleton<StickerManager>
{
    private readonly Dictionary<(WeaponId Weapon, byte Position), StickerSlotModels?> _slots = [];
    private readonly List<StickerSlotModels> _attached = [];
    private readonly Dictionary<InventoryId, Material> _materials = [];
    private readonly Queue<StickerDefinition> _queue = [];
    private Routine? _loader;
    private int _layer = Layers.Fps;

    protected override void Initialize() { }

    /// <param name="stickers">by their places, from 1; all others are taken off</param>
    public void ApplyStickers(WeaponId weapon, WeaponMap map, Dictionary<byte, InventoryId> stickers)
    {
        DetachAll();
        if (!weapon.IsGun())
            return;
        foreach (var (position, sticker) in stickers)
        {
            if (SlotOf(weapon, position) is not { } slot)
            {
                EngineLog.Error($"StickerPoint not found {position}", this);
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

    /// <summary>For the cameras that draw this layer.</summary>
    public void SetLayer(int layer)
    {
        _layer = layer;
        foreach (var slot in _slots.Values)
            slot?.SetLayer(layer);
    }

    /// <summary>Made when the first sticker is to lie there.</summary>
    private StickerSlotModels? SlotOf(WeaponId weapon, byte position)
    {
        if (_slots.TryGetValue((weapon, position), out var slot))
            return slot;
        slot = StickerSlotModels.Create(Transform, weapon, position);
        slot?.SetLayer(_layer);
        return _slots[(weapon, position)] = slot;
    }

    // ---- pictures on their way ----

    private void Request(InventoryId sticker)
    {
        if (!InventoryManager.Instance.IsSticker((int)sticker))
        {
            EngineLog.Error($"Sticker {sticker} not found", this);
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
                EngineLog.Error($"Stickers Material not loaded {sticker.Name}", this);
                continue;
            }
            _materials[sticker.Id] = material;
            foreach (var slot in _attached)
                if (slot.Sticker == sticker.Id)
                    slot.Show(material);
        }
    }
}
