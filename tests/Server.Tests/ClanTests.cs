/*
 * Plays clan scenarios with a few signed-in residents of one Town and checks what each of them is
 * told: answers, events and refusal codes. The steps of a test build on each other, because
 * memberships, requests and gold left by one step are what the next one checks. Refusal turns a
 * call into its code, with 0 for a call that goes through. Time passes through town.Clock, so
 * tests can skip a minute or a season without waiting.
 */
using static Korvanth.Zenk.Server.Tests.Resident;

namespace Korvanth.Zenk.Server.Tests;

public class ClanTests
{
    /// <summary>
    /// Expected when a player answers a request that the other side has just ended. One minute
    /// later on the town's clock, the same kind of call goes through as a new request.
    /// </summary>
    private const int TooLate = 3306;

    [Fact]
    public void A_clan_is_created_joined_by_request_and_left()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        var clan = Found(ada, ClanType.ByRequest);
        Assert.Equal(200, ada.Gold);
        // This costs 30 gold, from 200 down to 170.
        ada.Clan.IncreaseMaxMembersCount(3, default);
        Assert.Equal(170, ada.Gold);

        bo.Clan.RequestToJoinClan(clan.Id, default);
        // The first request is still pending, so a second one is refused and the count below stays
        // at 1.
        Assert.Equal(2010, Refusal(() => bo.Clan.RequestToJoinClan(clan.Id, default)));
        Assert.Equal(bo.Id, ada.Hears<OnJoinRequestTakenEvent>("OnJoinRequestTaken").Player.Id);
        Assert.Equal(1, ada.Clan.GetClanJoinRequestsCount(default));
        // Inviting a player who has already asked to join accepts the request. Bo becomes a member
        // at once, and the event names ada as the acceptor.
        ada.Clan.InviteToClan(bo.Id, default);

        Assert.Equal(clan.Id, bo.Hears<OnJoinedToClanEvent>("OnJoinedToClan").Clan.Id);
        var joined = ada.Hears<OnMemberJoinedToClanEvent>("OnMemberJoinedToClan");
        Assert.Equal(
            (bo.Id, JoinClanType.ByAcceptJoinRequest, ada.Id),
            (joined.ClanMember.PlayerFriend.Player.Id, joined.JoinClanType, joined.JoinRequestAcceptor)
        );
        // Accepting uses up the request, so nothing is left to answer.
        Assert.Equal(0, ada.Clan.GetClanJoinRequestsCount(default));
        Assert.Equal([ada.Id, bo.Id], bo.Clan.GetClanMembers(default).Select(member => member.PlayerFriend.Player.Id));
        // The clan's tag is also copied into the attributes of its members, where it must appear
        // without a new sign-in.
        Assert.Equal("ABC", bo.Player.GetCurrentPlayer(default).Attributes.Map["CLAN_TAG"].String);

        ada.Clan.AssignRoleToMember(bo.Id, 10, default);
        Assert.Equal(10, bo.Hears<OnAssignedRoleEvent>("OnAssignedRoleEvent").NewRoleId);
        ada.HasNotHeard("OnAssignedRoleEvent");
        // A leader cannot leave while bo is still a member. Ada has to hand over the leadership
        // first, and then the same call succeeds.
        Assert.Equal(2023, Refusal(() => ada.Clan.LeaveClan(default)));
        ada.Clan.AssignLeaderRole(bo.Id, 1000, default);
        ada.Clan.LeaveClan(default);
        // Both the player who left and the one who stays hear of it.
        Assert.Equal(ada.Id, ada.Hears<OnLeftFromClan>("onLeftFromClan").MemberId);
        Assert.Equal(ada.Id, bo.Hears<OnLeftFromClan>("onLeftFromClan").MemberId);
        // Bo is now the leader but also the last member, so leaving is allowed and ends the clan.
        // Looking it up by its id is then refused.
        bo.Clan.LeaveClan(default);
        Assert.Equal(2008, Refusal(() => ada.Clan.GetClanById(clan.Id, default)));
    }

    [Fact]
    public void Answers_to_requests_that_have_just_ended_have_no_effect()
    {
        using var town = new Town();
        var (ada, bo, cy) = (town.SignIn("ada"), town.SignIn("bo"), town.SignIn("cy"));
        var clan = Found(ada, ClanType.ByRequest);
        // Covers both ways in which a request can end: bo withdraws it, or ada declines it. Ada's
        // late answers must fail alike in both cases.
        foreach (var isWithdrawn in (bool[])[true, false])
        {
            bo.Clan.RequestToJoinClan(clan.Id, default);
            var request = bo.Clan.GetPlayerJoinRequests(0, 10, default)[0].Id;
            if (isWithdrawn)
                bo.Clan.CancelJoinRequest(request, default);
            else
                ada.Clan.DeclineJoinRequest(request, default);
            Assert.Equal(TooLate, Refusal(() => ada.Clan.InviteToClan(bo.Id, default)));
            Assert.Equal(TooLate, Refusal(() => ada.Clan.DeclineJoinRequest(request, default)));
            // The refused InviteToClan must not have turned into a fresh invitation.
            Assert.Empty(bo.Clan.GetPlayerInviteRequests(0, 10, default));
            // Moves past the period in which answers are too late, so that bo can ask again in the
            // second round.
            town.Clock.Skip(TimeSpan.FromMinutes(1));
        }

        // The same in the other direction: the clan withdraws an invitation, and cy's late
        // acceptance must not become a join request. Cy is used because bo's requests have only
        // just been through this.
        ada.Clan.InviteToClan(cy.Id, default);
        var invitation = cy.Clan.GetPlayerInviteRequests(0, 10, default)[0].Id;
        ada.Clan.CancelInviteRequest(invitation, default);
        Assert.Equal(TooLate, Refusal(() => cy.Clan.RequestToJoinClan(clan.Id, default)));
        Assert.Equal(TooLate, Refusal(() => cy.Clan.DeclineInviteRequest(invitation, default)));
        Assert.Equal(0, ada.Clan.GetClanJoinRequestsCount(default));

        // Friend requests follow the same rule. Sending one back would otherwise count as an
        // answer to the revoked one.
        cy.Friends.SendFriendRequest(bo.Id, default);
        cy.Friends.RevokeFriendRequest(bo.Id, default);
        Assert.Equal(TooLate, Refusal(() => bo.Friends.SendFriendRequest(cy.Id, default)));
        Assert.Equal(TooLate, Refusal(() => bo.Friends.AcceptFriendRequest(cy.Id, default)));

        // Later, they are requests of their own.
        town.Clock.Skip(TimeSpan.FromMinutes(1));
        ada.Clan.InviteToClan(bo.Id, default);
        cy.Clan.RequestToJoinClan(clan.Id, default);
        // The result is a pending request and not a friendship, so the revoked request of cy is no
        // longer taken into account.
        Assert.Equal(RelationshipStatus.RequestRecipient, bo.Friends.SendFriendRequest(cy.Id, default));
    }

    [Fact]
    public void Members_can_only_use_the_rights_of_their_role()
    {
        using var town = new Town();
        var (leader, deputy, member) = (town.SignIn("leader"), town.SignIn("deputy"), town.SignIn("member"));
        var clan = Found(leader, ClanType.Opened);
        // In an opened clan, a join request makes the player a member at once, so nobody has to
        // accept these two.
        foreach (var joiner in (Resident[])[deputy, member])
            joiner.Clan.RequestToJoinClan(clan.Id, default);
        leader.Clan.AssignRoleToMember(deputy.Id, 10, default);

        // The refused calls come first, because the successful kick at the end removes the member
        // on whom they depend.
        Assert.Equal(2002, Refusal(() => member.Clan.KickMember(deputy.Id, "", default)));
        Assert.Equal(2002, Refusal(() => member.Clan.RenameClan("XYZ", "Mine now", default)));
        Assert.Equal(2002, Refusal(() => deputy.Clan.KickMember(leader.Id, "", default)));
        Assert.Equal(2002, Refusal(() => deputy.Clan.AssignRoleToMember(member.Id, 10, default)));
        // Even the leader cannot give away role 0 in this way. The code differs from 2002, which
        // stands for missing rights in this test.
        Assert.Equal(4001, Refusal(() => leader.Clan.AssignRoleToMember(member.Id, 0, default)));
        Assert.Equal(2002, Refusal(() => deputy.Clan.AssignLeaderRole(deputy.Id, 10, default)));
        // The deputy's role does suffice to kick an ordinary member, so the refusals above depend
        // on the target or the action.
        Assert.Equal(0, Refusal(() => deputy.Clan.KickMember(member.Id, "noise", default)));
        Assert.Equal("noise", member.Hears<OnKickedEvent>("onKickedEvent").KickingReason);
        Assert.Equal(member.Id, leader.Hears<OnKickedMemberEvent>("OnKickedMember").KickedMemberId);
        Assert.Null(member.Clan.GetClan(default));
    }

    [Fact]
    public void Players_whom_the_leader_has_blocked_neither_ask_nor_return()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        var clan = Found(ada, ClanType.Opened);
        bo.Clan.RequestToJoinClan(clan.Id, default);
        ada.Clan.KickMember(bo.Id, "", default);
        // Bo is kicked before being blocked, so that the requests below come from a player outside
        // the clan.
        ada.Friends.BlockFriend(bo.Id, default);
        // The block must come before the clan's type: an opened clan, which let bo in earlier, now
        // refuses him just as one that takes requests does.
        foreach (var type in (ClanType[])[ClanType.Opened, ClanType.ByRequest])
        {
            ada.Clan.ChangeClanType(type, default);
            Assert.Equal(3102, Refusal(() => bo.Clan.RequestToJoinClan(clan.Id, default)));
        }
    }

    [Fact]
    public void A_declined_invitation_stays_until_the_clan_has_read_it()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        var clan = Found(ada, ClanType.Closed);
        // A closed clan takes no join requests, which leaves the invitation as bo's way in.
        Assert.Equal(2002, Refusal(() => bo.Clan.RequestToJoinClan(clan.Id, default)));

        ada.Clan.InviteToClan(bo.Id, default);
        // An invitation that is still open cannot be sent twice.
        Assert.Equal(2020, Refusal(() => ada.Clan.InviteToClan(bo.Id, default)));
        var invitation = bo.Hears<OnInvitedToClanEvent>("OnInvitedToClanEvent");
        Assert.Equal(1, bo.Clan.GetPlayerInviteRequestsCount(default));
        // Declining removes the invitation from bo's list at once. The clan keeps it as a closed
        // request that counts as unread until DeleteClosedInviteRequest removes it.
        bo.Clan.DeclineInviteRequest(invitation.RequestId, default);
        ada.Hears("onInviteRequestDeclined");
        Assert.Equal(1, ada.Clan.GetClanUnreadInviteRequestsCount(default));
        Assert.Equal(RequestType.ClosedRequest, ada.Clan.GetClanInviteRequests(0, 10, default).Single().RequestType);
        Assert.Empty(bo.Clan.GetPlayerInviteRequests(0, 10, default));
        ada.Clan.DeleteClosedInviteRequest(invitation.RequestId, default);
        Assert.Equal(0, ada.Clan.GetClanUnreadInviteRequestsCount(default));
    }

    [Fact]
    public void Only_messages_of_others_since_the_player_joined_are_unread()
    {
        using var town = new Town();
        var (ada, bo) = (town.SignIn("ada"), town.SignIn("bo"));
        var clan = Found(ada, ClanType.Opened);
        var (adas, bos) = (ada.Call<IClanMessagesRemoteService>(), bo.Call<IClanMessagesRemoteService>());
        // Sent before bo joins, so it must never count as unread for him, although he can read it
        // later.
        adas.SendClanChatMessage("before", default);
        bo.Clan.RequestToJoinClan(clan.Id, default);

        Assert.Equal((0, 0), (bos.GetUnreadChatMessagesCount(default), bos.GetUnreadLogMessagesCount(default)));
        adas.SendClanChatMessage("one", default);
        adas.SendClanChatMessage("two", default);
        ada.Clan.SetClanDescription("We play on Sundays.", default);
        // For bo, the two chat messages and the new description count, but not his own joining.
        // For ada it is the reverse: her messages and her description do not count, and bo's
        // joining is the one log entry.
        Assert.Equal((2, 1), (bos.GetUnreadChatMessagesCount(default), bos.GetUnreadLogMessagesCount(default)));
        Assert.Equal((0, 1), (adas.GetUnreadChatMessagesCount(default), adas.GetUnreadLogMessagesCount(default)));

        // The first argument counts pages in the chat but entries in the log. Page 1 with two
        // messages per page leaves the oldest of three, "before", while skipping one of the two
        // log entries leaves 9.
        Assert.Equal(["before"], bos.GetClanChatMessages(1, 2, default).Select(entry => entry.ChatMessage.Message));
        Assert.Equal([2, 9], bos.GetClanLogMessages(0, 5, default).Select(entry => entry.LogMessage.ClanLogType));
        Assert.Equal([9], bos.GetClanLogMessages(1, 5, default).Select(entry => entry.LogMessage.ClanLogType));
        bos.ReadClanChatMessages(default);
        Assert.Equal(0, bos.GetUnreadChatMessagesCount(default));
        Assert.Equal("one", bo.Hears<ClanUserMessage>("onIncomingClanChatMessage").ChatMessage.Message);
    }

    [Fact]
    public void A_clan_starts_each_season_without_matches()
    {
        using var town = new Town();
        var ada = town.SignIn("ada");
        var clan = Found(ada, ClanType.Opened);
        var stored = new Dictionary<string, int>
        {
            ["clan_ranked_current_mmr"] = 1400,
            ["clan_ranked_best_rank"] = 7,
            ["clan_ranked_played_matches"] = 12,
            ["clan_ranked_won_match_count"] = 8,
            ["clan_ranked_xp"] = 500,
        };
        // Writes the statistics directly into the backend, so no matches have to be played.
        town.Server.Do(backend =>
        {
            backend.ClanStats.Store(clan.Id, stored, new Dictionary<string, IReadOnlyDictionary<string, int>>());
            return true;
        });
        // Long enough to reach another season on the town's clock.
        town.Clock.Skip(TimeSpan.FromDays(91));
        ada.SignInAgain();

        var stats = ada.Call<IClanStatsRemoteService>().GetCurrentClanStats(new(), default).ClanStats.Stats;
        // The expected values follow the order of the entries in stored: rating back to 1200, rank
        // to -1, both match counts to 0, while the 500 experience points stay.
        Assert.Equal([1200, -1, 0, 0, 500], stored.Keys.Select(name => stats.Single(stat => stat.StatId == name).IntValue));
    }

    /// <summary>
    /// "A" is too short and "A B" contains a space, so both fail for their form. "abc" collides
    /// with the existing "ABC" because case is ignored, while "ABCD" merely begins with it and is
    /// accepted.
    /// </summary>
    [Theory]
    [InlineData("A", 2016)]
    [InlineData("A B", 2016)]
    [InlineData("abc", 2019)]
    [InlineData("ABCD", 0)]
    public void A_clan_tag_must_be_short_simple_and_unused(string tag, int refusal)
    {
        using var town = new Town();
        Found(town.SignIn("ada"), ClanType.Opened);
        Assert.Equal(refusal, Refusal(() => town.SignIn("bo").Clan.ValidateClanTag(tag, default)));
    }

    /// <summary>
    /// The tests rely on this tag: one reads "ABC" from a member's attributes, and another
    /// validates tags against it.
    /// </summary>
    private static Clan Found(Resident leader, ClanType type) => leader.Clan.CreateClan("ABC", "Early Birds", type, default);
}
