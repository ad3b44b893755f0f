/*
 * Registers a builder for each inspection model under its asset path. The constructor walks
 * through the items: a badge becomes a relief cut from its art text, a case becomes a small model
 * named and coloured by the same text, and other kinds are skipped. The shared fittings, the
 * gloves and the sticker sheet are added once, after the loop.
 */
namespace Korvanth.Workshop.Items;

/// <summary>The models for inspecting medals, cases and stickers.</summary>
public sealed class Showpieces : ComputedAssets
{
    private const float MetresPerUnit = 0.001f;
    private const float StickerSize = 0.05f;

    public Showpieces()
    {
        foreach (var item in Item.All)
        {
            var words = item.Art.Split(' ');
            var path = Item.PathOf(item.Kind, item.Name);
            if (item.Kind == InventoryKind.Badge)
                Add(path + AssetNames.Relief, () => new Mesh(Medal(new Art(item.Art), words), byMaterial: false));
            else if (item.Kind == InventoryKind.Case)
                Add(path + AssetNames.Shell, () => SmallMesh(words[0] + "shell", words[1..]));
            else
                continue;
            AddLooks(path, _ => { });
        }
        Add("Inventory/Inspect/Cases/CaseFittings", () => SmallMesh("casefittings", []));
        Add("Inventory/Inspect/Cases/BoxFittings", () => SmallMesh("boxfittings", []));
        Add("Inventory/Inspect/Gloves/Pair", () => new Mesh(GlovePair.Get(), byMaterial: false));
        Add("Inventory/Inspect/Stickers/Sheet", Sticker);
    }

    private static Mesh SmallMesh(string name, string[] colors) => new(SmallModel.Make(name, colors), byMaterial: false);

    private static Solid Medal(Art art, string[] words)
    {
        var solid = new Solid { EdgeTint = new(1.35f) };
        solid.Push(Matrix4x4.CreateScale(MetresPerUnit) * Place.Of(Vector3.UnitZ, Vector3.UnitY, Vector3.UnitX, default));
        string[] colors = [.. words.Where(word => word[0] == '#')];
        // Figures have y pointing down, so the y scale is negative. The first plate reaches 1.6 +
        // 0.16 = 1.76 units to either side of the middle.
        Relief.Build(solid, Items.Medal.Build(art), colors, art.Text("metal", "gold"), default, new(0.6f, -0.6f), 1.6f);
        solid.Pop();
        Occlusion.Shade(solid, 0.01f, 32);
        return solid;
    }

    /// <summary>A sticker that is visible from both sides.</summary>
    private static Mesh Sticker()
    {
        var solid = new Solid { Mask = 1 };
        // Both sides share corners and texture coordinates, so the picture appears mirrored from
        // behind.
        foreach (var side in (ReadOnlySpan<int>)[1, -1])
            solid.Facet(
                Vector3.UnitX * side,
                [Corner(-1, -1), Corner(1, -1), Corner(1, 1), Corner(-1, 1)],
                default,
                [new(0, 0), new(1, 0), new(1, 1), new(0, 1)]
            );
        // The span refers to the list's own storage, so no vertex may be added during this loop.
        foreach (ref var v in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(solid.Vertices))
            (v.LightUv, v.Light.W) = (v.Uv, 0.5f);
        return new Mesh(solid, byMaterial: false);

        static Vector3 Corner(float right, float up) => new(0, up * StickerSize, right * StickerSize);
    }
}
