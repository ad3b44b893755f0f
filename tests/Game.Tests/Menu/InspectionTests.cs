/*
 * Tests opening cases, mounting stickers and charms, and the inspection screen with a single
 * signed-in client. Visit builds just the screens these tests need and wraps the client, so that
 * conditions and lookups run inside it. Its Give changes the backend and then makes the client
 * load its items again, while TakeAtBackend leaves the client unaware, which lets a test bring
 * about a disagreement between the two. Scenes and models appear some frames after they are asked
 * for, so tests wait with Until before they look, except where the moment before loading ends is
 * what they check.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;
using Korvanth.Vashmere.World;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Tests.Menu;

public class InspectionTests
{
    /// <summary>
    /// Definition ids of a case and a weapon skin that tests look up without giving them first, so
    /// a new player has to own both. Inside Visit, the name Case means the controller instead.
    /// </summary>
    private const int Case = 301;
    private const int Skin = 45302;

    /// <summary>A signed-in player with only the screens for opening cases and for inspecting items.</summary>
    private sealed class Visit : IDisposable
    {
        private readonly Residents _people = new("ada");

        public Visit()
        {
            Client.Do(() =>
            {
                // The managers come first, because the screens created below work with settings
                // and inventory.
                SettingsManager.EnsureCreated();
                InventoryManager.EnsureCreated();
                MenuActionScreens.Register();
                SoundManager.Instance.StartMenuMusic(first: true);
                var canvas = new SceneObject("Canvas", typeof(Canvas));
                Case = EngineObject.Clone(ResourceLoader.Load<OpenCaseController>("Menu/OpenCase"), canvas.Transform);
                // Loaded additively, so that the canvas with the case screen stays.
                Scenes.Load("Inspect", additive: true);
            });
            // The scene is not there at once, and its controller can be found only when it is.
            Until(() => Scenes.IsLoaded("Inspect"));
            Client.Do(() =>
            {
                // The controller may still be inactive at this point, and a plain search would
                // miss it.
                Inspection = Scenes.FindFirst<InspectController>(inactive: true)!;
                Inspection.Initialize();
                Case.Initialize();
            });
        }

        public OpenCaseController Case { get; private set; } = null!;
        public InspectController Inspection { get; private set; } = null!;
        public Client Client => _people[0];

        /// <summary>
        /// The items as the client knows them, which can differ from those at the backend after
        /// TakeAtBackend.
        /// </summary>
        public ZenkInventoryItem[] Items => Client.Do(() => ZenkInventoryService.Instance!.GetInventoryItems());

        public ZenkInventoryItem Find(int definition) => Items.First(item => item.DefinitionId == definition);

        /// <summary>
        /// The condition runs inside the client on each poll, so callers can use Scenes and the
        /// Instance properties directly.
        /// </summary>
        public void Until(Func<bool> isTrue) => _people.Until(() => Client.Do(isTrue));

        public void Await(Func<Task> call) => _people.Await(0, call);

        public void Give(params int[] definitions)
        {
            var ada = _people.IdOf(0);
            foreach (var definition in definitions)
                _people.Backend.Do(backend => backend.Belongings.Give(ada, definition));
            // The backend was changed behind the client's back, so without loading again Find
            // would not see the new items.
            Client.Do(() => ZenkInventoryService.Instance!.Load());
        }

        /// <summary>
        /// Turns the definition into the id of one owned item, using the client's list, and removes
        /// that item at the backend. The client is not told and goes on showing it.
        /// </summary>
        public void TakeAtBackend(int definition)
        {
            var (ada, item) = (_people.IdOf(0), Find(definition).Id);
            _people.Backend.Do(backend =>
            {
                backend.Belongings.Take(ada, backend.Belongings.Get(ada, item));
                return true;
            });
        }

        /// <summary>
        /// Returns null if no button has this name, so tests can wait for one to appear or check
        /// that it is missing.
        /// </summary>
        public Button? FindButton(string name) => Client.Do(() => Scenes.FindAll<Button>().FirstOrDefault(button => button.Name == name));

        /// <summary>Waits first, because the second click of a double click does not count on a button that has just come up.</summary>
        public void Click(string button)
        {
            _people.Bench.Run(0.4);
            Client.Input.Click(FindButton(button)!);
        }

        public void Dispose() => _people.Dispose();
    }

    [Fact]
    public void Ten_clicks_open_only_one_case_and_show_its_item()
    {
        using var visit = new Visit();
        // Ids rather than definitions, because the item won may be of a kind that the player
        // already has.
        var before = visit.Items.Select(item => item.Id).ToHashSet();
        var opened = visit.Find(Case);
        visit.Client.Do(() => visit.Case.Open(opened));
        for (var i = 0; i < 10; i++)
        {
            visit.Client.Input.Click(visit.Client.Do(() => visit.Case.Transform.Find("Page/Open")!));
            visit.Until(() => true);
        }
        visit.Until(() => visit.Inspection.IsOpened);

        var won = Assert.Single(visit.Items, item => !before.Contains(item.Id));
        // One case is gone and one item has come, so the count stays the same. A second opening
        // would show as a second new id above.
        Assert.Equal(before.Count, visit.Items.Length);
        Assert.DoesNotContain(visit.Items, item => item.Id == opened.Id);
        Assert.Equal(won.Id, visit.Inspection.Item!.Id);
        Assert.False(visit.Case.IsOpened);
    }

    [Fact]
    public void A_sticker_and_a_charm_are_added_shown_and_removed()
    {
        using var visit = new Visit();
        visit.Give((int)InventoryId.Sticker_Dragon, (int)InventoryId.CharmFlame);
        visit.Client.Do(() =>
            StickStickerController.Instance!.StartSticking(visit.Find(Skin), visit.Find((int)InventoryId.Sticker_Dragon), position: 2)
        );
        // The button comes up only after the preview has been started, and Click needs it to
        // exist.
        visit.Until(() => visit.FindButton("Stick") != null);
        visit.Click("Stick");
        visit.Until(() => visit.Find(Skin).ItemProperties.GetSlotValues().Count == 1);
        // The model's name starts with "Sticker" and the position, here 2, which is also the key
        // of the slot below.
        visit.Until(() => Scenes.FindAll<MeshRenderer>().Any(shape => shape.Name.StartsWith("Sticker2")));
        Assert.Equal(InventoryId.Sticker_Dragon, visit.Find(Skin).ItemProperties.GetSlotValues()[2]);
        // Sticking uses the sticker up, so it leaves the inventory.
        Assert.DoesNotContain(visit.Items, item => item.DefinitionId == (int)InventoryId.Sticker_Dragon);

        visit.Await(() => InventoryManager.Instance.MountCharm(visit.Find(Skin), visit.Find((int)InventoryId.CharmFlame)));
        visit.Until(() => Scenes.FindFirst<CharmController>() != null);
        visit.Await(() => InventoryManager.Instance.UnmountCharm(visit.Find(Skin)));
        visit.Until(() => Scenes.FindFirst<CharmController>() == null);
        // Unlike the sticker, the charm is an item of its own again once it is taken off.
        Assert.Single(visit.Items, item => item.DefinitionId == (int)InventoryId.CharmFlame);

        visit.Client.Do(() => StickStickerController.Instance!.StartUnsticking(visit.Find(Skin), position: 2));
        visit.Until(() => visit.FindButton("Clean") != null);
        visit.Click("Clean");
        visit.Until(() => visit.Find(Skin).ItemProperties.GetSlotValues().Count == 0);
        visit.Until(() => !Scenes.FindAll<MeshRenderer>().Any(shape => shape.Name.StartsWith("Sticker2")));
        // The next sticking must not begin while the controller is still busy with this one.
        visit.Until(() => !StickStickerController.Instance!.IsBusy);

        // A sticker that the player has lost meanwhile can't be added, and its preview disappears.
        visit.Give((int)InventoryId.Sticker_Dragon);
        visit.Client.Do(() =>
            StickStickerController.Instance!.StartSticking(visit.Find(Skin), visit.Find((int)InventoryId.Sticker_Dragon), position: 2)
        );
        // The preview must be there before the item is taken away, or its disappearance below
        // would prove nothing.
        visit.Until(() => Scenes.FindAll<MeshRenderer>().Any(shape => shape.Name.StartsWith("Sticker2")));
        visit.TakeAtBackend((int)InventoryId.Sticker_Dragon);
        // The click asks for an item that the backend no longer has. The error this causes is
        // expected and must not fail the test.
        visit.Client.ForgivesErrors = true;
        visit.Click("Stick");
        visit.Until(() => !StickStickerController.Instance!.IsBusy);
        visit.Until(() => !Scenes.FindAll<MeshRenderer>().Any(shape => shape.Name.StartsWith("Sticker2")));
    }

    [Fact]
    public void Everything_that_can_be_inspected_has_a_model()
    {
        using var visit = new Visit();
        foreach (
            var id in (InventoryId[])
                [
                    InventoryId.KarambitGold,
                    InventoryId.GlovesNeuro,
                    InventoryId.MedalVeteran2021Gold,
                    InventoryId.RivalBox,
                    InventoryId.CharmWing,
                ]
        )
        {
            // Opened by definition, so the player need not own any of these. Each id stands for
            // another sort of item: a knife, gloves, a medal, a box and a charm.
            visit.Client.Do(() => visit.Inspection.Open(InventoryManager.Instance.GetItemDefinition((int)id)));
            visit.Until(() => Scenes.FindFirst<InspectItem>() != null);
            visit.Client.Do(() => visit.Inspection.Close());
            // Checked without waiting: closing has to remove the model at once, so that it can't
            // be taken for the next item's.
            Assert.Null(visit.Client.Find<InspectItem>());
        }
    }

    [Fact]
    public void While_an_item_loads_it_does_not_have_the_buttons_of_the_last_one()
    {
        using var visit = new Visit();
        visit.Client.Do(() => visit.Inspection.Open(visit.Find(Skin)));
        // The button has to be seen once, or its absence later would not show that it was removed.
        visit.Until(() => visit.FindButton("Sell") != null);
        visit.Client.Do(() => visit.Inspection.Close());
        visit.Client.Do(() => visit.Inspection.Open(InventoryManager.Instance.GetItemDefinition((int)InventoryId.CharmFlame)));
        // There is deliberately no wait here, since the state while the new item is still loading
        // is what counts.
        Assert.Null(visit.FindButton("Sell"));
    }

    [Fact]
    public void A_match_can_start_while_an_item_is_inspected()
    {
        using var visit = new Visit();
        visit.Client.Do(() => visit.Inspection.Open(visit.Find(Skin)));
        visit.Until(() => Scenes.FindFirst<InspectItem>() != null);
        // Loading a scene that is not additive replaces the open ones, here with an item's model
        // still on show.
        visit.Client.Do(() => Scenes.Load("RegionSelect", additive: false));
        visit.Until(() => !Scenes.IsLoaded("Inspect"));
    }
}
