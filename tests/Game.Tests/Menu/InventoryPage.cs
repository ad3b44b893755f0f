/*
 * Sets up one client with the inventory page for other tests to use. The constructor gives the
 * wanted items at the backend, connects the client again, loads the page's scene and then creates
 * the managers. The page itself stays closed until Open is called, so a test can prepare items
 * with MakeUp first. Disposing it disposes the residents it is built on.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>A player with the inventory page, connected to a backend.</summary>
internal sealed class InventoryPage : IDisposable
{
    private readonly Residents _residents = new("ada");
    /// <summary>
    /// The id for the next made-up item. It goes up with each one, across calls too, so no two of
    /// them share an id.
    /// </summary>
    private int _madeUpId = 1_000_000;

    /// <param name="owned">The player's items, in addition to those of every new player.</param>
    public InventoryPage(params InventoryId[] owned)
    {
        var player = _residents.IdOf(0);
        foreach (var id in owned)
            _residents.Backend.Do(backend => backend.Belongings.Give(player, (int)id));
        // A new player's own items need no second connection, so this is done only if something
        // was given.
        if (owned.Length > 0)
            _residents.Await(0, () => ZenkPlayerApi.Instance.ReconnectAsync());
        Client.Do(() =>
        {
            new SceneObject("Ground", typeof(Canvas), typeof(Panel)).GetRequireComponent<Panel>().Color = Color.Parse("#3A4652");
            Scenes.Load("InventoryController", additive: true);
        });
        // Gives the additive scene time to load before the managers are created.
        Bench.Run(0.1);
        Client.Do(SettingsManager.EnsureCreated);
        Client.Do(InventoryManager.EnsureCreated);
    }

    public Bench Bench => _residents.Bench;
    public Client Client => Bench[0];
    public Residents Residents => _residents;

    public void Open() =>
        Client.Do(() =>
        {
            // The page can be inactive until it is opened, so inactive objects are searched too.
            // It must be initialized before it opens.
            var page = Scenes.FindFirst<InventoryController>(inactive: true)!;
            page.Initialize();
            page.Open();
        });

    public void Await(Func<Task> call) => _residents.Await(0, call);

    /// <summary>
    /// Returns the first item of this kind and throws if the player has none.
    /// </summary>
    public ZenkInventoryItem Find(InventoryId id) =>
        Client.Do(() => InventoryManager.Instance.GetItems().First(item => item.DefinitionId == (int)id));

    /// <summary>Adds items that exist only in this client, for pictures and measurements.</summary>
    public void MakeUp(IEnumerable<int> definitionIds, int flags = 0) =>
        Client.Do(() =>
        {
            var service = ZenkInventoryService.Instance!;
            // The additions are collected and take effect together in Apply, so the inventory
            // changes once and not for each item.
            var ops = service.CreateInventoryOps();
            foreach (var id in definitionIds)
                ops.AddItem(
                    new ZenkInventoryItem
                    {
                        Id = _madeUpId++,
                        DefinitionId = id,
                        Definition = service.GetInventoryItemDefinition(id),
                        Quantity = 1,
                        Flags = flags,
                    }
                );
            ops.Apply();
        });

    public void Dispose() => _residents.Dispose();
}
