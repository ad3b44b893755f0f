/*
 * Puts a clan leader's actions through two failures each: a refused request, and a request that is
 * carried out but whose answer is lost with the connection. The test first sets up a clan with Ada
 * as leader and Ben as member, then passes each action to the local function Suffer with the
 * backend method to disturb and a check of the final state. The actions build on each other, so
 * their order matters: Ben is promoted before he is kicked, and Ada leaves last.
 */
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Main.Clan;
using Korvanth.Vashmere.Main.Friends.Actions;
using Korvanth.Zenk.Actions;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Friends;
using Korvanth.Zenk.Lobby;
using static Korvanth.Vashmere.Tests.Menu.OutageTests;

namespace Korvanth.Vashmere.Tests.Menu;

/// <summary>A leader leads their clan while the backend fails and the connection is lost.</summary>
public sealed class ClanOutageTests
{
    private static ZenkClanService Clans => ZenkClanService.Instance!;

    [Fact]
    public void Each_action_of_a_clan_leader_has_one_effect_and_one_message()
    {
        using var menu = new MenuBed(new Residents("Ada", "Ben", "Cleo"), 1);
        var line = menu.Residents.Bench.Line;
        var (ben, cleo) = (menu.Residents.IdOf(1), menu.Residents.IdOf(2));
        // The failures below are intended, so the clients must not treat the errors they cause as
        // a failed test.
        for (var i = 0; i < 3; i++)
            menu[i].ForgivesErrors = true;
        menu.SetLevel(0, 6);
        menu.Residents.Await(0, () => Clans.CreateClanAsync("FOX", "Foxes", ZenkClanType.Opened));
        var clan = menu[0].Do(() => Clans.GetClan().Id);
        menu.Residents.Await(1, () => Clans.RequestToJoinClanAsync(clan));
        menu.Until(() => menu[0].Do(() => Clans.IsInMyClan(ben)));
        // Fetched while the backend still works, since both attempts to invite Cleo use this
        // object.
        var stranger = menu.Residents.Await(0, () => ZenkFriendsService.Instance!.GetFriendAsync(cleo));
        menu.Click(0, "Sidebar/Clan");

        // A party ends with the connection of its last member.
        Suffer(
            "createLobbyWithSpectators",
            () => menu.Click(0, "Party/Create"),
            () => menu[0].Do(() => !ZenkLobbyService.Instance!.IsInLobby())
        );
        menu.Click(0, "Party/Create");
        menu.Until(() => menu[0].Do(() => ZenkLobbyService.Instance!.IsInLobby()));
        // Exactly one request proves that the refused attempt left nothing behind and that the
        // second one was not sent twice.
        Suffer(
            "inviteToClan",
            () => menu[0].Do(() => FriendActions.GetAction(FriendActionKind.InviteToClan)!.Execute(stranger)),
            () => menu.Residents.Await(0, () => Clans.GetClanInviteRequestsAsync(0, 10, default)).Length == 1
        );

        menu.Click(0, "ClanController/Tabs/Information");
        Suffer(
            "assignRoleToMember",
            () =>
            {
                menu.Click(0, "List/Content/Row1");
                menu.Click(0, "Roles/CoLeader/Give");
                Confirm();
            },
            () => menu[0].Do(() => Clans.GetClanMember(ben).RoleId == ClanRoles.CoLeader)
        );
        Suffer(
            "kickMember",
            () =>
            {
                menu.Click(0, "List/Content/Row1");
                menu.Click(0, "Details/Kick");
                Confirm();
            },
            () => menu[0].Do(() => !Clans.IsInMyClan(ben))
        );

        menu.Click(0, "Tabs/Settings");
        int Gold() => (int)menu[0].Do(() => InventoryManager.Instance.GetGold());
        var before = Gold();
        // One step of the slider raises the limit to 15 members.
        Suffer(
            "increaseMaxMembersCount",
            () =>
            {
                menu[0].Do(() => SceneObject.Find("Places")!.GetComponentInChildren<Slider>()!.Value = 1);
                menu.Click(0, "Places/Buy");
            },
            () => menu[0].Do(() => Clans.GetClan().MaxMembersCount == 15)
        );
        // Buy is pressed twice, but the refused attempt must cost nothing, so 50 is taken once.
        Assert.Equal(before - 50, Gold());
        // Ben is gone by now. A leader can't leave while other members remain.
        Suffer(
            "leaveClan",
            () =>
            {
                menu.Click(0, "Card/Leave");
                Confirm();
            },
            () => menu[0].Do(() => !Clans.IsInClan())
        );

        // Runs act twice, so act must be repeatable after a refusal, and isDone must become true
        // through the second run.
        void Suffer(string method, Action act, Func<bool> isDone)
        {
            // The backend refuses.
            line.Refuse = called => called == method ? 500 : null;
            act();
            menu.Until(() => Said(menu) is [var one] && one.Contains("OK"));
            // A second message might come late, so the count is checked again after a pause.
            menu.Run(1);
            Assert.Single(Said(menu));
            line.Refuse = _ => null;
            menu.Click(0, "Buttons/Positive");
            menu.Run(0.5);

            // The backend does it, but the connection is lost before it answers.
            line.LoseAnswer = called =>
            {
                // Other requests pass untouched. For the chosen one the hook disarms itself first,
                // so a single answer is lost and the requests after reconnecting get through.
                if (called != method)
                    return false;
                line.LoseAnswer = _ => false;
                line.Cut();
                return true;
            };
            act();
            AwaitNews(menu);
            menu.Run(1);
            Assert.Single(Said(menu));
            // The line has to work again before the button is pressed, as the client then has to
            // come back.
            line.Mend();
            menu.Click(0, "Buttons/Positive");
            menu.Until(() => IsBack(menu), 60);
            menu.Until(isDone);
            menu.Run(1);
            // Coming back must not repeat the message or add another one.
            Assert.Empty(Said(menu));
        }

        void Confirm()
        {
            // Waits for the question to be the one open message, so the click can't hit an earlier
            // one.
            menu.Until(() => Said(menu).Length == 1);
            menu.Click(0, "Buttons/Positive");
        }
    }
}
