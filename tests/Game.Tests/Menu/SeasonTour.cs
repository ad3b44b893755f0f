/*
 * Takes one menu client, named Ada, through the season pages with simulated clicks and saves a
 * picture to /tmp/season at each stop. It asserts nothing, so the pictures are the result, to be
 * looked at by a person. Each Run gives the menu time to react before the next click or picture.
 */
using Korvanth.Vashmere.Main.Season;
using Korvanth.Vashmere.Missions;
using Korvanth.Zenk;

namespace Korvanth.Vashmere.Tests.Menu;

public sealed class SeasonTour
{
    [Fact]
    public void Tour()
    {
        Directory.CreateDirectory("/tmp/season");
        using var menu = new MenuBed("Ada");
        var ada = menu.Residents.IdOf(0);
        menu.Run(1);
        menu[0].SavePicture("/tmp/season/play0.png");
        // Progress is added on the backend after the first picture. The detour to the profile and
        // back comes before the second, so play0 and play1 can be compared.
        menu.Residents.Backend.Do(b => { b.Pass.AdvanceAndTell(ada, 6750); return 0; });
        menu.Run(2);
        menu.Click(0, "Sidebar/Profile");
        menu.Run(1);
        menu.Click(0, "Sidebar/Play");
        menu.Run(1);
        menu[0].SavePicture("/tmp/season/play1.png");
        menu.Click(0, "PlayController/Season");
        // Waits for the page itself to report that it is open, not for a fixed time.
        menu.Until(() => menu[0].Do(() => BattlePassController.Instance!.IsOpened));
        menu.Run(3);
        menu[0].SavePicture("/tmp/season/rewards.png");
        menu.Click(0, "Gold/Item", 3);
        menu.Run(2);
        menu[0].SavePicture("/tmp/season/rewards2.png");
        menu.Click(0, "Free/Item", 5);
        menu.Run(2);
        menu[0].SavePicture("/tmp/season/coins.png");
        menu.Click(0, "Tabs/Missions");
        menu.Run(1);
        menu[0].SavePicture("/tmp/season/missions.png");
        menu.Click(0, "Progress/Buy");
        menu.Run(3);
        menu[0].SavePicture("/tmp/season/gold.png");
        menu.Click(0, "Progress/Buy");
        menu.Run(1);
        menu[0].SavePicture("/tmp/season/packs.png");
        menu.Click(0, "Content/Five");
        menu.Run(2);
        menu[0].SavePicture("/tmp/season/packs2.png");
    }
}
