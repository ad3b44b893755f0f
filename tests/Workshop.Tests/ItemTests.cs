/*
 * Checks that items have visible pictures of their own, and that clients share only what they may
 * share. The tests open the recipes first where they need items or their textures. Most faults are
 * gathered in a list and reported together at the end. The last test holds painters back with an
 * event, to see which pictures may begin while a match is loading.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using Korvanth.Engine.Animation;
using Korvanth.Workshop.Items;

namespace Korvanth.Tests.Workshop;

public class ItemTests
{
    [Fact]
    public void Every_type_of_item_has_a_picture_and_a_model()
    {
        using var client = new Client();
        Recipes.Open();
        var faults = new List<string>();
        foreach (var kind in Item.All.Where(i => i.Kind != InventoryKind.StatTrackSkin).GroupBy(i => i.Kind))
        {
            var item = kind.First();
            // Of the 1024 pixels of a picture of 32 by 32, at least 50 must be more than half
            // opaque.
            if (ItemPictures.Make(item, 32).Pixels.Count(p => p.W > 0.5f) < 50)
                faults.Add($"{item.Name} ({kind.Key}) has an empty picture");
        }
        // One path for each of the four kinds, that of its first item, so this is a sample and not
        // a check of the whole collection.
        string[] paths =
        [
            .. Item
                .All.Where(i => i.Kind is InventoryKind.Skin or InventoryKind.Gloves or InventoryKind.Sticker or InventoryKind.Charm)
                .DistinctBy(i => i.Kind)
                .Select(i => Item.PathOf(i.Kind, i.Name)),
        ];
        foreach (var path in paths)
            if (Assets.Load<Material>($"{path}_PBR") == null)
                faults.Add($"{path} has no material");
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Theory]
    [InlineData(256)]
    [InlineData(384)]
    public void Every_item_has_a_picture_of_its_own(int size)
    {
        using var client = new Client();
        Recipes.Open();
        var seen = new ConcurrentDictionary<string, string>();
        var faults = new ConcurrentBag<string>();
        Parallel.ForEach(
            Item.All.Where(i => i.Kind != InventoryKind.StatTrackSkin),
            item =>
            {
                var picture = ItemPictures.Make(item, size);
                if (picture.Pixels.Count(p => p.W > 0.5f) < size)
                    faults.Add($"{item.Name} has an empty picture");
                // Gives the name that was stored first for this hash, which is the item's own if
                // the picture is new. Items with the same name may therefore look alike. The items
                // run in parallel, so which of two equal ones is blamed can change from run to
                // run.
                var other = seen.GetOrAdd(Convert.ToHexString(SHA256.HashData(picture.Upright())), item.Name);
                if (other != item.Name)
                    faults.Add($"{item.Name} looks like {other}");
            }
        );
        Assert.True(faults.IsEmpty, string.Join('\n', faults));
    }

    /// <summary>Each client has its own graphics, and its own thread.</summary>
    [Fact]
    public void Clients_share_clips_and_holds_but_no_materials_or_textures()
    {
        using var bench = new Bench(2);
        foreach (var client in bench.Clients)
            client.Do(Recipes.Open);

        Assert.All(OfBoth<Clip>("Motion"), clip => Assert.Same(clip.First, clip.Second));
        Assert.All(OfBoth<Hold>("Weapons"), hold => Assert.Same(hold.First, hold.Second));
        Assert.All(OfBoth<Texture>("Inventory"), texture => Assert.NotSame(texture.First, texture.Second));
        Assert.All(
            OfBoth<Material>("Inventory"),
            material =>
            {
                Assert.NotSame(material.First, material.Second);
                // Materials without a texture pass. Otherwise a separate material is not enough,
                // since two of them could still point to one texture.
                Assert.True(material.First.MainTexture == null || material.First.MainTexture != material.Second.MainTexture);
            }
        );

        (T First, T Second)[] OfBoth<T>(string folder)
            where T : class
        {
            // Pairs the assets by position, so both clients must list a folder in the same order.
            // An empty folder has to fail here, because Assert.All accepts an empty list.
            var both = bench.Clients.Select(client => client.Do(() => Assets.LoadAll<T>(folder))).ToArray();
            Assert.NotEmpty(both[0]);
            return [.. both[0].Zip(both[1])];
        }
    }

    [Fact]
    public void A_texture_can_be_used_before_it_is_painted()
    {
        using var client = new Client();
        Recipes.Open();
        var medal = Item.All.First(i => i.Kind == InventoryKind.Badge);
        var texture = Assets.Load<Texture>($"Inventory/Badges/{medal.Name}/{medal.Name}_Preview")!;
        Assert.Equal(256, texture.Width);
        // The size is known at once, but the pixels stay transparent until the client has made
        // some steps.
        Patience.Until(() => texture.GetPixels().Any(p => p.A > 0), () => client.Step());
        Assert.Contains(texture.GetPixels(), p => p.A == 1);
    }

    [Fact]
    public void Pictures_of_the_menu_wait_while_a_match_is_loading()
    {
        using var client = new Client();
        var painted = new ConcurrentQueue<string>();
        // Holds back each painter until it is set, so that pictures begun in the first step are
        // still unfinished when loading starts. The painters cannot run on this thread, or that
        // step would never return.
        using var canPaint = new ManualResetEventSlim();
        for (int i = 0; i < 20; i++)
            Ask("menu");
        client.Step();
        Screen.IsLoading = true;
        Ask("match");
        client.Step();
        canPaint.Set();
        Await(() => painted.Contains("match"));
        // Gives waiting pictures of the menu ten more frames in which they could begin by mistake.
        // The range below allows the one of the match and up to three of the menu.
        client.Step(frames: 10);
        // Those that had been begun were finished.
        Assert.InRange(painted.Count, 1, 4);

        Screen.IsLoading = false;
        // The 20 of the menu and the one of the match: those that waited are late, but not lost.
        Await(() => painted.Count == 21);

        void Ask(string page) =>
            LatePictures
                .Current.Make(
                    1,
                    1,
                    isPicture: true,
                    () =>
                    {
                        canPaint.Wait();
                        painted.Enqueue(page);
                        return new byte[4];
                    }
                )
                .Want();

        void Await(Func<bool> isDone) => Patience.Until(isDone, () => client.Step());
    }
}
