/*
 * Runs the life of a row in clan_request, which is a join request or, with the invitation flag, an
 * invitation. AskToJoin and Invite first look for an open row in the other direction and turn it
 * into a membership through ClanService.Join; otherwise Add creates a row. Cancelling deletes the
 * row, declining sets its closing time, and forgetting deletes a closed one. ClanService passes
 * the calls of clients to this class and calls EndOf and EndClan when a player joins or a clan
 * ends.
 */
namespace Korvanth.Zenk.Server.Clans;

/// <summary>
/// Join requests of players and invitations of clans. A request to a clan that has invited the player accepts the invitation, and vice
/// versa. A refusal is kept until the other side has seen it.
/// </summary>
internal sealed class ClanRequests(Backend backend) : Service(backend)
{
    public void AskToJoin(Clan clan)
    {
        if (Backend.Clans.GetClanId(Me) != null)
            throw Refused.AlreadyInClan;
        // Checked before the invitation is deleted, so that a player who finds the clan full keeps
        // it.
        if (clan.MebersCount >= clan.MaxMemberCount)
            throw Refused.ClanIsFull;
        // Deleting is also the test: it succeeds only if there was an open invitation. This comes
        // before the checks below, so an invitation also lets a player into a closed clan. If the
        // clan has just withdrawn the invitation, EndedRequests makes the answer UnknownRequest,
        // and the late acceptance does not become a new join request.
        if (Delete(clan.Id, Me, isInvitation: true))
            Backend.Clans.Join(Me, clan.Id, JoinClanType.ByAcceptInviteRequest);
        else if (Backend.EndedRequests.IsReached(NameOf(clan.Id, Me, isInvitation: true)))
            throw Refused.UnknownRequest;
        else if (Backend.Friends.Get(Backend.Clans.GetLeader(clan.Id), Me) == RelationshipStatus.Blocked)
            throw Refused.Blocked;
        else if (clan.ClanType == ClanType.Opened)
        {
            // Each time is noted in the clan's log.
            Backend.JoiningPace.Count(Me);
            // An open clan needs no approval, so the player is a member at once and no request is
            // saved.
            Backend.Clans.Join(Me, clan.Id, JoinClanType.JoinToOpenClan);
        }
        else if (clan.ClanType == ClanType.Closed)
            throw Refused.NotAllowed;
        else
        {
            var id = Add(clan.Id, Me, isInvitation: false) ?? throw Refused.AlreadyAsked;
            Tell(clan.Id).OnJoinRequestTaken(new OnJoinRequestTakenEvent { RequestId = id, Player = Backend.Players.Get(Me) });
        }
    }

    public void Invite(string player)
    {
        var clan = Backend.Clans.GetClanId(Me) ?? throw Refused.NotInClan;
        var known = Backend.Players.Get(player);
        if (Backend.Clans.GetClanId(player) != null)
            throw Refused.AlreadyInClan;
        // An open join request turns the invitation into an acceptance, which needs the permission
        // to accept members and not the one to invite.
        if (IsOpen(clan, player, isInvitation: false))
        {
            Backend.Clans.Require(ClanMemberRolePermission.AcceptMember);
            // Deleted only after the permission check, or a member without the permission could
            // remove the request by trying.
            Delete(clan, player, isInvitation: false);
            Backend.Clans.Join(player, clan, JoinClanType.ByAcceptJoinRequest, Me);
            return;
        }
        // The player has withdrawn the join request or a clanmate has declined it. A member who
        // still sees it and accepts gets this answer, and no invitation is sent by mistake.
        if (Backend.EndedRequests.IsReached(NameOf(clan, player, isInvitation: false)))
            throw Refused.UnknownRequest;
        Backend.Clans.Require(ClanMemberRolePermission.InviteMember);
        if (Backend.Friends.IsBlocked(Me, player))
            throw Refused.Blocked;
        var inviting = Backend.Clans.Get(clan);
        if (inviting.MebersCount >= inviting.MaxMemberCount)
            throw Refused.ClanIsFull;
        // Comes after the checks above, so an invitation that they refuse is not counted.
        Backend.Friends.CountStranger(player);
        var id = Add(clan, known.Id, isInvitation: true) ?? throw Refused.AlreadyInvited;
        To<IClansRemoteEventListener>(player)
            .OnInvitedToClanEvent(
                new OnInvitedToClanEvent
                {
                    RequestId = id,
                    Clan = inviting,
                    Player = Backend.Players.Get(Me),
                }
            );
    }

    public void CancelJoin(string id)
    {
        var request = GetMine(id, isInvitation: false);
        Withdraw(request);
        Tell(request.Clan).OnJoinRequestCancelled();
    }

    /// <summary>
    /// Any member with the permission can cancel an invitation, not only the one who sent it.
    /// </summary>
    public void CancelInvitation(string id)
    {
        var request = GetOfMyClan(id, isInvitation: true, ClanMemberRolePermission.InviteMember);
        Withdraw(request);
        To<IClansRemoteEventListener>(request.Player).OnInviteRequestCancelled();
    }

    public void DeclineJoin(string id)
    {
        var request = GetOfMyClan(id, isInvitation: false, ClanMemberRolePermission.AcceptMember);
        // Has to come first: it throws an exception if the request is already closed, so a second
        // answer counts nothing and notifies nobody.
        Close(request);
        Backend.EndedRequests.TryCount(NameOf(request));
        To<IClansRemoteEventListener>(request.Player).OnJoinRequestDeclined();
        To<IClansRemoteEventListener>(Backend.Players.GetClanmates(Me)).OnClanMemberDeclinedRequest();
    }

    /// <summary>
    /// Unlike DeclineJoin, this leaves no mark in EndedRequests, so the player can ask to join the
    /// same clan right afterwards.
    /// </summary>
    public void DeclineInvitation(string id)
    {
        var request = GetMine(id, isInvitation: true);
        Close(request);
        Tell(request.Clan).OnInviteRequestDeclined();
    }

    public void ForgetJoin(string id)
    {
        RequireClosed(GetMine(id, isInvitation: false));
        Delete(id);
    }

    /// <summary>
    /// The closed invitation disappears for the whole clan, which is why the clanmates are told.
    /// </summary>
    public void ForgetInvitation(string id)
    {
        RequireClosed(GetOfMyClan(id, isInvitation: true, ClanMemberRolePermission.InviteMember));
        Delete(id);
        To<IClansRemoteEventListener>(Backend.Players.GetClanmates(Me)).OnReadClosedInviteRequest();
    }

    /// <summary>Clans only get open requests, players also closed ones.</summary>
    public ClanJoinRequest[] GetJoins(int offset, int length, bool ofClan) =>
        [
            .. Read(offset, length, ofClan, isInvitation: false, onlyOpen: ofClan)
                .Select(request => new ClanJoinRequest
                {
                    Id = request.Id,
                    Clan = Backend.Clans.Get(request.Clan),
                    RequestSender = Backend.Players.Get(request.Player),
                    CreateDate = request.Created,
                    CloseDate = request.Closed,
                    RequestType = request.State,
                }),
        ];

    /// <summary>Players only get open invitations, clans also closed ones.</summary>
    public ClanInviteRequest[] GetInvitations(int offset, int length, bool ofClan) =>
        [
            .. Read(offset, length, ofClan, isInvitation: true, onlyOpen: !ofClan)
                .Select(request => new ClanInviteRequest
                {
                    Id = request.Id,
                    Clan = Backend.Clans.Get(request.Clan),
                    RequestSender = Backend.Players.Get(request.Sender),
                    InvitedPlayer = Backend.Players.Get(request.Player),
                    CreateDate = request.Created,
                    CloseDate = request.Closed,
                    RequestType = request.State,
                }),
        ];

    /// <summary>
    /// The comparison (closed = 0) gives 1 or 0 and is matched with the flag. With isOpen false, it
    /// counts the refusals that their receiver has not deleted yet.
    /// </summary>
    public int Count(bool ofClan, bool isInvitation, bool isOpen) =>
        (int)
            Db.Long(
                $"""
                SELECT COUNT(*) FROM clan_request WHERE {Owner(ofClan)} = {OwnerId(ofClan)}
                AND invitation = {isInvitation} AND (closed = 0) = {isOpen}
                """
            );

    /// <summary>Deletes the other requests of a player who has joined a clan.</summary>
    public void EndOf(string player)
    {
        // Read before the deletion, which would leave nothing to find. Closed requests are deleted
        // without an event, and invitations to the player stay.
        var clans = Db.All($"SELECT clan FROM clan_request WHERE player = {player} AND invitation = 0 AND closed = 0", row => row.Text(0));
        Db.Execute($"DELETE FROM clan_request WHERE player = {player} AND invitation = 0");
        foreach (var clan in clans)
            Tell(clan).OnJoinRequestCancelled();
    }

    /// <summary>
    /// Deletes requests in both directions, open and closed, but only players with an open
    /// invitation are notified.
    /// </summary>
    public void EndClan(string clan)
    {
        var invited = Db.All($"SELECT player FROM clan_request WHERE clan = {clan} AND invitation = 1 AND closed = 0", row => row.Text(0));
        Db.Execute($"DELETE FROM clan_request WHERE clan = {clan}");
        To<IClansRemoteEventListener>(invited).OnInviteRequestCancelled();
    }

    private IClansRemoteEventListener Tell(string clan) => To<IClansRemoteEventListener>(Backend.Clans.GetMembers(clan));

    // Returns null if there already is an open one.
    private string? Add(string clan, string player, bool isInvitation)
    {
        if (IsOpen(clan, player, isInvitation))
            return null;
        // Counted per clan, player and direction, and only if no open request exists.
        Backend.PopupPace.Count(NameOf(clan, player, isInvitation));
        var id = Guid.NewGuid().ToString("N");
        // OR IGNORE makes a row that breaks a unique constraint count as 0 added rows, which
        // becomes null for the caller. The values follow the order of the table's columns, and the
        // last 0 means open.
        var added = Db.Execute($"INSERT OR IGNORE INTO clan_request VALUES ({id}, {clan}, {player}, {Me}, {isInvitation}, {Now}, 0)");
        return added == 1 ? id : null;
    }

    private bool IsOpen(string clan, string player, bool isInvitation) =>
        Db.Any($"SELECT 1 FROM clan_request WHERE clan = {clan} AND player = {player} AND invitation = {isInvitation} AND closed = 0");

    /// <summary>
    /// Returns whether there was an open row. Closed ones are not touched.
    /// </summary>
    private bool Delete(string clan, string player, bool isInvitation) =>
        Db.Execute($"DELETE FROM clan_request WHERE clan = {clan} AND player = {player} AND invitation = {isInvitation} AND closed = 0")
        > 0;

    private void Withdraw(Request request)
    {
        Delete(request.Id);
        Backend.EndedRequests.TryCount(NameOf(request));
    }

    private void Delete(string id) => Db.Execute($"DELETE FROM clan_request WHERE id = {id}");

    private static string NameOf(Request request) => NameOf(request.Clan, request.Player, request.IsInvitation);

    /// <summary>
    /// The key for both PopupPace and EndedRequests. Clan "a1" and player "p7" give "clan a1 p7
    /// True" for an invitation and "clan a1 p7 False" for a join request, so the two directions are
    /// counted apart.
    /// </summary>
    private static string NameOf(string clan, string player, bool isInvitation) => $"clan {clan} {player} {isInvitation}";

    private static void RequireClosed(Request request)
    {
        if (request.Closed == 0)
            throw Refused.OutOfRange;
    }

    /// <summary>
    /// The column holds the time of the answer, and any value but 0 means closed.
    /// </summary>
    private void Close(Request request)
    {
        if (request.Closed != 0)
            throw Refused.UnknownRequest;
        Db.Execute($"UPDATE clan_request SET closed = {Now} WHERE id = {request.Id}");
        // After an answer, the next request is possible at once.
        Backend.PopupPace.Forget(NameOf(request));
    }

    /// <summary>
    /// A missing id, a request of another player and the wrong direction all give the same
    /// exception. For an invitation, Player is the one invited.
    /// </summary>
    private Request GetMine(string id, bool isInvitation) =>
        Find(id) is { } request && request.Player == Me && request.IsInvitation == isInvitation ? request : throw Refused.UnknownRequest;

    /// <summary>
    /// The permission is checked before the search, so a member without it gets the same answer for
    /// every id.
    /// </summary>
    private Request GetOfMyClan(string id, bool isInvitation, ClanMemberRolePermission permission)
    {
        var clan = Backend.Clans.Require(permission);
        return Find(id) is { } request && request.Clan == clan && request.IsInvitation == isInvitation
            ? request
            : throw Refused.UnknownRequest;
    }

    private Request? Find(string id) =>
        Db.First($"SELECT id, clan, player, sender, invitation, created, closed FROM clan_request WHERE id = {id}", Request.Read);

    /// <summary>
    /// With onlyOpen false, the condition in brackets is true for every row, so closed ones are
    /// included. Ordering by id as well keeps pages stable when two requests have the same time.
    /// </summary>
    private List<Request> Read(int offset, int length, bool ofClan, bool isInvitation, bool onlyOpen)
    {
        PageStart(0, length);
        return Db.All(
            $"""
            SELECT id, clan, player, sender, invitation, created, closed FROM clan_request
            WHERE {Owner(ofClan)} = {OwnerId(ofClan)} AND invitation = {isInvitation} AND (closed = 0 OR NOT {onlyOpen})
            ORDER BY created DESC, id LIMIT {length} OFFSET {Math.Max(0, offset)}
            """,
            Request.Read
        );
    }

    /// <summary>
    /// A Fragment becomes part of the SQL text, while other values are passed as parameters. A
    /// column name needs the former, and only these two fixed names can occur.
    /// </summary>
    private static Fragment Owner(bool ofClan) => new(ofClan ? "clan" : "player");

    private string OwnerId(bool ofClan) => ofClan ? Backend.Clans.GetClanId(Me) ?? throw Refused.NotInClan : Me;

    private sealed record Request(string Id, string Clan, string Player, string Sender, bool IsInvitation, long Created, long Closed)
    {
        public RequestType State => Closed == 0 ? RequestType.OpenRequest : RequestType.ClosedRequest;

        /// <summary>
        /// Reads by position, so the SELECT lists in Find and in the other Read must keep this
        /// order.
        /// </summary>
        public static Request Read(Row row) =>
            new(row.Text(0), row.Text(1), row.Text(2), row.Text(3), row.Flag(4), row.Long(5), row.Long(6));
    }
}
