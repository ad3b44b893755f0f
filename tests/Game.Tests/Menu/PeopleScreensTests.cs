/*
 * Puts up a small menu by hand in a test client and saves pictures of the profile, chat and
 * friends pages for a person to look at. Look fills the backend with friends, messages and
 * statistics, then passes through the pages: Take loads one, the test opens it, Shoot saves it.
 * Open must run before the first Take, which looks for the "Menu" object and its ScreenLoader.
 * Nothing is asserted, so the run fails only when a step throws or a wait gives up.
 */
using System.Reflection;
using Korvanth.Vashmere.Main.Chat;
using Korvanth.Vashmere.Main.Friends;
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Vashmere.Main.Profile;
using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk;
using Korvanth.Zenk.Chat;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Player;

namespace Korvanth.Vashmere.Tests.Menu;

public class PeopleScreensTests
{
    private static void Open(Residents town, int i)
    {
        town[i].Do(() =>
        {
            // The managers and action screens are set up before any page is loaded.
            SettingsManager.EnsureCreated();
            ProfileManager.EnsureCreated();
            RankedProfileManager.EnsureCreated();
            MenuActionScreens.Register();
            var canvas = new SceneObject("Menu", typeof(Canvas));
            // The canvas stays inactive until the private field of the bar is set, so the bar
            // already has the value when it becomes active. The field is found by name: if it is
            // renamed, GetField returns null and this throws.
            canvas.SetActive(false);
            var bar = canvas.AddComponent<TabBar>();
            typeof(TabBar).GetField("_rootTab", BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(bar, true);
            canvas.SetActive(true);
            canvas.AddComponent<ScreenLoader>();
        });
    }

    private static T Take<T>(Residents town, int i, string scene) where T : Controller
    {
        // The load is started inside the client but awaited outside, where Until can keep the
        // clients running. IsCompleted also becomes true for a load that failed.
        var loading = town[i].Do(() => Scenes.FindFirst<ScreenLoader>()!.Load<T>(scene).AsTask());
        town.Until(() => loading.IsCompleted);
        return town[i].Do(() =>
        {
            // The page is hung below "Menu" and initialized here, so callers only have to open it.
            var page = Scenes.FindFirst<ScreenLoader>()!.Take<T>(SceneObject.Find("Menu")!.Transform, false);
            page.Initialize();
            return page;
        });
    }

    private static void Shoot(Residents town, int i, string name)
    {
        // Sixty steps with a pause of 4 ms give animations and loading at least 240 ms of real
        // time before the picture is taken.
        for (int f = 0; f < 60; f++) { town.Bench.Step(); Thread.Sleep(4); }
        town[i].SavePicture($"/tmp/shot-{name}.png");
    }

    [PictureFact]
    public void Look()
    {
        using var town = new Residents("Anna", "Ben", "Clara", "Dorn");
        var anna = town[0];
        for (int i = 1; i < 4; i++)
        {
            var id = town.IdOf(i);
            town.Await(0, () => ZenkFriendsService.Instance!.SendFriendRequest(id));
            // Dorn gets a request but doesn't answer it, so the requests tab has something to
            // show. Ben and Clara accept and write messages.
            if (i == 3) continue;
            var me = town.IdOf(0);
            var asking = town.Await(i, () => ZenkFriendsService.Instance!.GetFriendAsync(me));
            town.Await(i, () => ZenkFriendsService.Instance!.AcceptFriendRequest(asking));
            town.Await(i, () => ZenkChatService.Instance!.SendFriendMsg(me, "Yes. Dorn is in as well, and Okoro if his match ends in time."));
            town.Await(i, () => ZenkChatService.Instance!.SendFriendMsg(me, "Come, we are ready."));
            // Twelve repetitions make a text that is far longer than the others, to show how the
            // page lays it out.
            town.Await(i, () => ZenkChatService.Instance!.SendFriendMsg(me, string.Join(' ', Enumerable.Repeat("a long message that goes on", 12))));
            town.Await(0, () => ZenkChatService.Instance!.SendFriendMsg(id, "Then we only need one more."));
        }
        // The values go straight into the backend, behind the client's back. The client therefore
        // reconnects afterwards, before the menu is built.
        town.Backend.Do(b => { foreach (var (k, v) in new[] { ("defuse_kills", 320), ("defuse_deaths", 211), ("gun_defuse_akr_kills", 120), ("level_id", 27), ("level_xp", 2000), ("ranked_rank", 5), ("ranked_best_rank", 6), ("ranked_current_mmr", 1280), ("ranked_won_match_count", 12), ("ranked_played_matches", 20), ("ranked_calibration_match_count", 10), ("rankeddefuse_kills", 300), ("rankeddefuse_deaths", 200) }) b.Stats.Set(town.IdOf(0), k, v); return b.Belongings.Give(town.IdOf(0), 146); });
        town.Await(0, () => ZenkPlayerApi.Instance.ReconnectAsync());
        Open(town, 0);
        var profile = Take<ProfileController>(town, 0, "ProfileController");
        anna.Do(profile.Open);
        Shoot(town, 0, "profile");
        anna.Do(() => anna.Input.Click(profile.GetComponentsInChildren<SimpleTabButton>()[1]));
        Shoot(town, 0, "profile2");
        // Each page is closed before the next one opens, so it doesn't stand in the next picture.
        anna.Do(profile.Close);
        var chat = Take<ChatController>(town, 0, "MessagesController");
        anna.Do(chat.Open);
        Shoot(town, 0, "chat0");
        anna.Do(() => anna.Input.Click(chat.GetComponentsInChildren<ChatRowView>()[0]));
        Shoot(town, 0, "chat");
        // Writes the state of the message list to a text file, for layouts that the picture
        // doesn't explain: the chain of parents with their active flags, the size and position of
        // rows in use, and the siblings of the last row. Rows with a negative index are left out
        // of the row part.
        anna.Do(() => { var l = chat.GetComponentInChildren<ChatMessagesScrollView>()!; var up = ""; for (Transform? x = l.GetRows()[0].View.Transform; x != null; x = x.Parent) up += x.Name + " " + x.SceneObject.ActiveSelf + "; "; File.WriteAllText("/tmp/dbg.txt", up + $"items {l.Items.Count} {l.CanvasRect.Rect} full {l.IsFullyLoaded}\n" + string.Join("\n", l.GetRows().Where(r => r.Index >= 0).Select(r => $"{r.Index} {r.View.SceneObject.Active} {r.View.CanvasRect.Rect} {r.View.CanvasRect.Position} {r.Item.Message}")) + "\n" + string.Join("\n", Enumerable.Range(0, l.GetRows()[^1].View.CanvasRect.Parent!.ChildCount).Select(l.GetRows()[^1].View.CanvasRect.Parent!.GetChild).Select(c => c.Name + " " + c.SceneObject.ActiveSelf + " " + ((CanvasRect)c).Rect)) + "\n" + anna.Log); });
        anna.Do(() => anna.Input.Click(chat.GetComponentsInChildren<SimpleTabButton>()[1]));
        Shoot(town, 0, "chat2");
        anna.Do(chat.Close);
        var friends = Take<FriendsController>(town, 0, "FriendsController");
        anna.Do(friends.Open);
        Shoot(town, 0, "friends");
        anna.Do(friends.OpenRequestsTab);
        Shoot(town, 0, "requests");
        anna.Do(friends.Close);
        // The result is dropped because ShowPlayerProfileAsync opens the page itself; the page
        // only has to exist by then.
        Take<FriendProfileController>(town, 0, "FriendProfileController");
        var ben = town.IdOf(1);
        town.Await(0, () => ProfileManager.Instance.ShowPlayerProfileAsync(ben));
        Shoot(town, 0, "friend");
    }
}
