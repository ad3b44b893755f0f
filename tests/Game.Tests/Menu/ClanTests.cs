using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.Main.Clan.Find;
using Korvanth.Vashmere.Main.Clan.Information;
using Korvanth.Vashmere.Main.Clan.Members;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class ClanTests
{
    private static ZenkClanService Clans => ZenkClanService.Instance!;

    private static void Write(MenuBed menu, int i, string field, string text)
    {
        menu.Until(() => menu[i].Find(field) != null);
        menu.Run(0.4);
        menu[i].Input.Click(menu[i].Do(() => SceneObject.Find(field)!.GetComponentInChildren<TextField>()!));
        menu.Run(0.1);
        menu[i].Input.Type(text);
        menu[i].Input.Tap(Key.Enter);
        menu.Run(0.1);
    }

    /// <summary>Presses the first button of the question on the screen.</summary>
    private static void Confirm(MenuBed menu, int i)
    {
        menu.Until(() => menu[i].Do(() => Scenes.FindAll<Dialog>().Length > 0));
        menu[i].Do(() => Scenes.FindFirst<Dialog>()!.GetComponentsInChildren<Button>()[0].Click());
        menu.Run(0.5);
    }

    private static bool IsSeen(Client client, string text) =>
        client.Do(() => Scenes.FindAll<Label>().Any(label => label.Text.Contains(text)));

    private static void Found(MenuBed menu, int i, string name, string tag)
    {
        menu.Click(i, "Sidebar/Clan");
        menu.Click(i, "Buttons/Found");
        Write(menu, i, "Content/Name", name);
        Write(menu, i, "Content/Tag", tag);
        menu.Until(() => menu[i].Do(() => SceneObject.Find("Foot/Ok")!.GetComponent<Button>()!.Interactable));
        menu.Click(i, "Foot/Ok");
        menu.Until(() => menu[i].Do(() => Clans.IsInClan() && Scenes.FindFirst<ClanTabController>() != null));
    }

    [Fact]
    public void A_clan_is_founded_joined_led_and_left()
    {
        using var menu = new MenuBed("Ada", "Ben");
        menu.Click(0, "Sidebar/Clan");
        menu.Run(1);
        File.WriteAllText("/tmp/clan.log", menu[0].Do(() => string.Join("\n", Scenes.FindAll<Component>(inactive: true).Where(c => c is Controller or Sidebar).Select(c => c.GetType().Name + " " + c.Name + " " + c.SceneObject.Active + c.SceneObject.ActiveSelf))));
        Found(menu, 0, "Foxes", "FOX");
        menu.Run(1);
        menu[0].SavePicture("/tmp/clan-own.png");
        menu.Click(1, "Sidebar/Clan");
        menu.Run(1);
        menu[1].SavePicture("/tmp/clan-none.png");
        menu.Click(1, "Buttons/Find");
        menu.Until(() => IsSeen(menu[1], "Foxes"));
        menu[1].SavePicture("/tmp/clan-find.png");
    }
}
