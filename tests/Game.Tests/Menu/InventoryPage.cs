using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inventory;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>One player before the inventory's page, and the backend behind it.</summary>
internal sealed class InventoryPage : IDisposable
{
    private readonly Residents _residents = new("ada");
    private int _madeUpId = 1_000_000;

    public InventoryPage()
    {
        Client.Do(() =>
        {
            new SceneObject("Ground", typeof(Canvas), typeof(Panel)).GetRequireComponent<Panel>().Color = Color.Parse("#3A4652");
            Scenes.Load("InventoryController", additive: true);
        });
        Bench.Run(0.1);
    }

    public Bench Bench => _residents.Bench;
    public Client Client => Bench[0];
    public static InventoryManager Manager => InventoryManager.Instance;

    public void Open() =>
        Client.Do(() =>
        {
            InventoryManager.EnsureCreated();
            var page = Scenes.FindFirst<InventoryController>(inactive: true)!;
            page.Initialize();
            page.Open();
        });

    /// <summary>Things that only this client believes in: for pictures and measurements.</summary>
    public void MakeUp(IEnumerable<int> definitionIds, int flags = 0) =>
        Client.Do(() =>
        {
            var service = ZenkInventoryService.Instance!;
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
