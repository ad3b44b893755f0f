/*
 * Parks scene objects under this singleton's own transform, inactive, and remembers in a
 * dictionary which parent each came from. Put files an item under its current parent, so Restore
 * and RestoreAll must be given that same parent to find it. RestoreAll drops the parent's entry,
 * while Restore leaves its list in place even when it becomes empty.
 */
namespace Korvanth.Vashmere.Common;

/// <summary>Holds objects that are temporarily removed from their parents and can be put back later.</summary>
public sealed class Trash : LazySingleton<Trash>
{
    private static readonly Log _log = Log.GetLogger(nameof(Trash));

    private readonly Dictionary<Transform, List<Transform>> _itemsByParent = [];

    public void Put(Transform itemTransform)
    {
        ArgumentNullException.ThrowIfNull(itemTransform);
        var parent = itemTransform.Parent;
        // An item that is already in here is left alone; otherwise it would be filed again with
        // the trash itself as its parent.
        if (parent == Transform)
            return;
        // A root object has no parent to return to, so it is refused before anything changes.
        ArgumentNullException.ThrowIfNull(parent);
        if (!_itemsByParent.TryGetValue(parent, out var items))
            _itemsByParent[parent] = items = [];
        items.Add(itemTransform);
        itemTransform.SceneObject.SetActive(false);
        itemTransform.SetParent(Transform, keepWorld: false);
    }

    public void Restore(Transform item, Transform parent)
    {
        if (!_itemsByParent.TryGetValue(parent, out var items))
            throw new InvalidOperationException($"Trash items for parent {parent.Name} not found");
        items.Remove(item);
        GiveBack(item, parent);
    }

    public void RestoreAll(Transform parent)
    {
        if (!_itemsByParent.Remove(parent, out var items))
        {
            _log.Error($"Trash items for parent {parent.Name} not found");
            return;
        }
        foreach (var item in items)
            GiveBack(item, parent);
    }

    /// <summary>Whether it holds the item. Also true if no item of that parent was ever put here.</summary>
    public bool Holds(Transform item, Transform parent) => !_itemsByParent.TryGetValue(parent, out var items) || items.Contains(item);

    private static void GiveBack(Transform item, Transform parent)
    {
        item.SetParent(parent, keepWorld: false);
        item.SceneObject.SetActive(true);
    }
}
