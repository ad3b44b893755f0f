using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.World;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Tests.Menu;

public class InspectionTests
{
    private const int Case = 301;
    private const int Skin = 45302;

    /// <summary>A signed-in player with the two screens; the rest of the menu is an empty canvas.</summary>
    private sealed class Visit : IDisposable
    {
        private readonly Residents _people = new("ada");

        public Visit()
        {
            Client.Do(() =>
            {
                SettingsManager.EnsureCreated();
                InventoryManager.EnsureCreated();
                SoundManager.Instance.StartMenuMusic(first: true);
                var canvas = new SceneObject("Canvas", typeof(Canvas));
                Case = EngineObject.Clone(ResourceLoader.Load<OpenCaseController>("Menu/OpenCase"), canvas.Transform);
                Scenes.Load("Inspect", additive: true);
            });
            Until(() => Scenes.IsLoaded("Inspect"));
            Client.Do(() =>
            {
                Inspection = Scenes.FindFirst<InspectController>(inactive: true)!;
                Inspection.Initialize();
                Case.Initialize();
            });
        }

        public OpenCaseController Case { get; private set; } = null!;
        public InspectController Inspection { get; private set; } = null!;
        public Client Client => _people[0];

        public ZenkInventoryItem[] Items => Client.Do(() => ZenkInventoryService.Instance!.GetInventoryItems());

        public ZenkInventoryItem Find(int definition) => Items.First(item => item.DefinitionId == definition);

        public void Until(Func<bool> isTrue) => _people.Until(() => Client.Do(isTrue));

        public void Dispose() => _people.Dispose();
    }

    [Fact]
    public void Ten_clicks_open_one_case_and_show_what_it_held()
    {
        using var visit = new Visit();
        var before = visit.Items.Select(item => item.Id).ToHashSet();
        var opened = visit.Find(Case);
        visit.Client.Do(() => visit.Case.Open(opened));
        for (var i = 0; i < 10; i++)
        {
            visit.Client.Input.Click(visit.Client.Do(() => visit.Case.Transform.Find("Open")!));
            visit.Until(() => true);
        }
        visit.Until(() => visit.Inspection.IsOpened);

        var won = Assert.Single(visit.Items, item => !before.Contains(item.Id));
        Assert.Equal(before.Count, visit.Items.Length);
        Assert.DoesNotContain(visit.Items, item => item.Id == opened.Id);
        Assert.Equal(won.Id, visit.Inspection.Item!.Id);
        Assert.False(visit.Case.IsOpened);
    }
}
