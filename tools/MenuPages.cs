/*
 * Starts a backend inside this process, fills it for the player, and saves a picture of each menu
 * page asked for. For each path Draw loads the main scene anew, waits until it is ready, opens the
 * page and waits until it has calmed down. Live adds the player's data with the first path, and
 * the later pages use the same server. Open knows the pages that need an argument and finds the
 * others by the name of their controller. The waits go through Await, which steps the studio so
 * that menu and server can go on.
 */
using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Clan;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main;
using Korvanth.Vashmere.Main.Inspect;
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.Main.Play;
using Korvanth.Vashmere.Main.Store;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Matches;
using Korvanth.Zenk.Offers;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Server;

namespace Korvanth.Tools;

/// <summary>Shows pages of the complete menu for a player with friends, a clan and some items. The backend runs in this process.</summary>
internal static class MenuPages
{
    /// <summary>
    /// With the pause of 2 ms in each frame, a wait lasts at least 12 seconds before it gives up.
    /// </summary>
    private const int FramesUntilReady = 6000;

    /// <summary>Cases, boxes, a gift, a sticker, a charm and skins.</summary>
    private static readonly int[] _items = [301, 301, 302, 401, 401, 501, 801, 1101, 1102, 45302, 45302, 71001];

    /// <summary>
    /// A page is a stored scene below Menu/. Menu/Main is left out, and Draw relies on the prefix
    /// when it cuts it off.
    /// </summary>
    public static bool IsPage(string path) =>
        path.StartsWith("Menu/") && Assets.Store.Entries.Any(entry => entry.Path == path && entry.Root == "Scene") && path != "Menu/Main";

    public static bool Draw(Studio studio, string[] paths)
    {
        using var home = new HomeServer(
            new BackendOptions(Path.Combine(studio.App.DataFolder, "server")) { Port = 0 },
            new RoomServerOptions { AllowGuests = true },
            0
        );
        HomeServer.Current = home;
        // The menu has cameras of its own.
        studio.Camera.Enabled = false;
        LocalStore.SetInt("tutorial", 1);
        PrivacyAgreement.AcceptOnDevice();
        foreach (var path in paths)
        {
            // Loading the scene again closes whatever the previous page had opened.
            Scenes.Load("Main", additive: false);
            studio.Step();
            Await(studio, () => Scenes.FindFirst<SplashScreen>() == null && TabBar.RootTab?.CurrentTab != null);
            // The menu loads this screen last.
            Await(studio, () => InspectController.Instance != null);
            // This can only run once the menu is up, because Live uses the player service and the
            // player's id.
            if (path == paths[0])
                Await(studio, Live(home.Backend!));
            Await(studio, Open(path["Menu/".Length..]));
            // A page may open before its data has come, so the picture waits until no spinner
            // turns and no dialog is open.
            Await(studio, () => Scenes.FindAll<Spinner>().Length == 0 && !Dialogs.AreOpen);
            studio.AwaitPictures();
            if (!studio.Save(path, settle: 60))
                return false;
        }
        return true;
    }

    private static async Task Live(BackendServer server)
    {
        var player = ZenkPlayerService.Instance!;
        var me = player.Player!.Id;
        var people = server.Do(backend =>
        {
            // Items that the catalogue doesn't have are skipped. An id that is listed twice is
            // given twice.
            foreach (var item in _items.Where(item => backend.Catalogue.Find(item) != null))
                backend.Belongings.Give(me, item);
            // Of 12 players, 9 become friends and 3 stay as requests. At least 4 others are needed
            // for one friend, as the last three are held back first.
            var others = backend.Db.All($"SELECT id FROM player WHERE id <> {me} LIMIT 12", row => row.Text(0));
            // The last three are still waiting for an answer.
            foreach (var friend in others.SkipLast(3))
            {
                // A friendship takes two steps, each done in the name of the side concerned: the
                // player asks and the other accepts.
                backend.ActAs(me, () => backend.Friends.SendFriendRequest(friend, default));
                backend.ActAs(friend, () => backend.Friends.AcceptFriendRequest(me, default));
            }
            // Here the others ask and nobody accepts, so the requests stay open on the player's
            // side.
            foreach (var stranger in others.TakeLast(3))
                backend.ActAs(stranger, () => backend.Friends.SendFriendRequest(me, default));
            return others;
        });
        await player.SetName("Mira");
        foreach (var friend in people.Take(3))
            await ZenkChatService.Instance!.SendFriendMsg(friend, "Well played! Another one?");
        await ZenkClanService.Instance!.CreateClanAsync("FOX", "Night foxes", ZenkClanType.ByRequest);
        // Items and friendships were written straight into the backend, past the client's
        // services, so the client connects again after them.
        await ZenkPlayerApi.Instance.ReconnectAsync();
    }

    /// <summary>Some pages need something to show, such as an item or a player. All others just open.</summary>
    private static async Task Open(string scene)
    {
        // Fetched for all pages, so even a page that shows no friend needs Live to have made one.
        var friend = ZenkFriendsService.Instance!.GetFriends()[0];
        switch (scene)
        {
            case "FriendProfileController":
                await ProfileManager.Instance.ShowPlayerProfileAsync(friend.Id);
                break;
            case "ClanProfileController":
                await ClanProfileManager.Instance.OpenClanProfileAsync((await ZenkClanService.Instance!.GetRecommendedClans(1))[0]);
                break;
            case "MatchPreview":
                // Asks for a single match, the first in the friend's list; he must have played at
                // least one.
                var matches = await ZenkMatchService.Instance!.GetPlayerMatchesAsync(friend.Id, new ZenkOffset(0, 1));
                MatchPreviewController.Instance!.Open(matches[0].MatchId);
                break;
            case "GameModeSelect":
                GameModeSelectController.Instance!.Open("Select", null, _ => { });
                break;
            case "RegionSelect":
                // Nothing is saved, so taking the picture leaves the chosen region as it is.
                RegionSelectController.Instance!.Open(_ => { }, saveSelection: false);
                break;
            case "RankedConfirmation":
                RankedConfirmationDialog.Instance!.Open(20, "Saltgate", 10);
                break;
            case "CompetitiveController":
                EventsTabController.OpenCompetitive();
                break;
            case "RateGame":
                RateGameDialog.Instance!.Open("", 0, 200, hasAskedLater: true);
                break;
            case "SpecialOffer":
                SpecialOfferDialog.Instance!.Open(ZenkSpecialOffersService.Instance!.GetSpecialOffers()[0]);
                break;
            case "Inspect":
                InspectController.Instance!.Open(InventoryManager.Instance.GetSkinItems()[0]);
                break;
            // A page of a match, and a dialog of the second season.
            case "PauseMissions" or "BattlePassReward":
                // The exception comes out of Await in Draw and ends the run, so pages after this
                // one are not drawn.
                throw new ContentException($"Menu/{scene} can't be shown here.");
            default:
                // This scene's name differs from its controller's. Otherwise the type is called
                // like the scene, with or without Controller at the end, and inactive controllers
                // are searched too.
                var name = scene == "MessagesController" ? "ChatController" : scene;
                var page =
                    Scenes
                        .FindAll<Controller>(inactive: true)
                        .FirstOrDefault(page => page.GetType().Name == name || page.GetType().Name == name + "Controller")
                    ?? throw new ContentException($"Menu/{scene} is no page that {nameof(MainController)} loads.");
                // A tab is selected through the tab bar; overlay tabs and all other pages open by
                // themselves.
                if (page is ITabController tab and not IOverlayTabController)
                    TabBar.RootTab!.Select(tab);
                else
                    page.OpenIfClosed();
                break;
        }
    }

    /// <summary>
    /// Steps frames while the task runs instead of blocking, as its work may need the menu to go
    /// on. GetResult then throws the task's own exception, so a failure isn't lost.
    /// </summary>
    private static void Await(Studio studio, Task work)
    {
        Await(studio, () => work.IsCompleted);
        work.GetAwaiter().GetResult();
    }

    /// <summary>
    /// The condition is tested before the first step, so one that already holds costs no frame.
    /// Running out of frames raises no error: the caller simply goes on. The short sleep gives real
    /// time to work on other threads.
    /// </summary>
    private static void Await(Studio studio, Func<bool> isTrue)
    {
        for (var frame = 0; frame < FramesUntilReady && !isTrue(); frame++)
        {
            studio.Step(1);
            Thread.Sleep(2);
        }
    }
}
