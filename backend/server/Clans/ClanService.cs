/*
 * Answers the clan calls of clients and owns the tables clan and clan_member. A change usually
 * runs in a fixed order: find the caller's clan and check their role, check the input, take the
 * gold, write to the database, add a log entry, then notify. Players enter a clan through Enter
 * and leave it through Remove, which also deletes a clan that has become empty. Requests and
 * invitations are handed to ClanRequests, which calls back Require and Join. Membership is looked
 * up by player alone, so a player has one clan at most.
 */
namespace Korvanth.Zenk.Server.Clans;

/// <summary>
/// Clans, their members and the permissions of their roles. Changes are sent to everybody except the caller, whose client has already
/// applied them.
/// </summary>
internal sealed class ClanService(Backend backend) : Service(backend), IClanRemoteService
{
    /// <summary>
    /// Saved with each new clan, so a change here does not affect existing ones.
    /// </summary>
    private const int FirstPlaces = 10;
    private const int MostPlaces = 50;
    private const int CreateCost = 100;
    private const int RenameCost = 50;
    /// <summary>
    /// The price of one place. Going from 10 places to the limit of 50 costs 400 gold in all.
    /// </summary>
    private const int PlaceCost = 10;
    /// <summary>
    /// Also limits the reason given for kicking a member.
    /// </summary>
    private const int LongestDescription = 500;

    /// <summary>
    /// Read takes these columns by position, and GetRecommendedClans sorts by the seventh, the
    /// number of members. Queries that use the list must name the table c.
    /// </summary>
    private static readonly Fragment _clan = new(
        "c.id, c.name, c.tag, c.type, c.avatar, c.created, (SELECT COUNT(*) FROM clan_member n WHERE n.clan = c.id), c.places, c.description"
    );

    /// <summary>
    /// The client shows these prices and limits, and they come from the same constants that the
    /// methods below charge and check.
    /// </summary>
    public ClanSettings GetClanSettings(CancellationToken ct) =>
        new()
        {
            InitialMembersCount = FirstPlaces,
            MembersCountLimit = MostPlaces,
            ClanCreateCost = InGold(CreateCost),
            ChangeClanNameOrTagCost = InGold(RenameCost),
            MembercCountUpgradeCost = InGold(PlaceCost),
        };

    public ClanMemberRole[] GetRoles(CancellationToken ct) => Roles.All;

    public Clan? GetClan(CancellationToken ct) => GetClanId(Me) is { } id ? Get(id) : null;

    public Clan GetClanById(string clanId, CancellationToken ct) => Get(clanId);

    /// <summary>
    /// Offers clans that are not closed and have a free place, those with the most members first
    /// and older ones first among equals.
    /// </summary>
    public Clan[] GetRecommendedClans(int count, CancellationToken ct)
    {
        PageStart(0, count);
        return
        [
            .. Db.All(
                $"""
                SELECT {_clan} FROM clan c WHERE c.type != {ClanType.Closed}
                AND (SELECT COUNT(*) FROM clan_member n WHERE n.clan = c.id) < c.places ORDER BY 7 DESC, c.created LIMIT {count}
                """,
                Read
            ),
        ];
    }

    /// <summary>
    /// Finds the text anywhere in the name or the tag, also for clans that are closed or full. With
    /// instr, the characters % and _ have no special meaning, as they would with LIKE.
    /// </summary>
    public Clan[] FindClan(string filter, int page, int size, CancellationToken ct)
    {
        var from = PageStart(page, size);
        var wanted = Wanted(filter);
        return
        [
            .. Db.All(
                $"""
                SELECT {_clan} FROM clan c WHERE instr(folded(c.name), folded({wanted})) > 0 OR instr(folded(c.tag), folded({wanted})) > 0
                ORDER BY c.name LIMIT {size} OFFSET {from}
                """,
                Read
            ),
        ];
    }

    public ClanMember[] GetClanMembers(CancellationToken ct) => GetClanMembersByClanId(MyClan, ct);

    public ClanMember[] GetClanMembersByClanId(string clanId, CancellationToken ct)
    {
        var members = Db.All(
            $"SELECT player, role, joined FROM clan_member WHERE clan = {clanId} ORDER BY joined, player",
            row => (Player: row.Text(0), Role: row.Int(1), Joined: row.Long(2))
        );
        // Keyed by player id, so the members keep their order by joining time whatever order the
        // players come in. Each member must be in the result, or the lookup below throws an
        // exception.
        var players = Backend.Players.GetAsSeenBy(Me, members.Select(member => member.Player)).ToDictionary(friend => friend.Player.Id);
        // A clan without members is deleted.
        if (members.Count == 0)
            throw Refused.UnknownClan;
        return
        [
            .. members.Select(member => new ClanMember
            {
                ClanId = clanId,
                PlayerFriend = players[member.Player],
                RoleId = member.Role,
                CreateDate = member.Joined,
            }),
        ];
    }

    /// <summary>
    /// Clients can call this to check a tag in advance, and CreateClan and RenameClan call it again
    /// before they take any gold.
    /// </summary>
    public void ValidateClanTag(string tag, CancellationToken ct)
    {
        if (
            tag.Length is < TextLimits.ShortestOfClan or > TextLimits.ClanTag
            || !tag.All(char.IsLetterOrDigit)
            || !TextLimits.IsReadable(tag)
        )
            throw Refused.WrongClanTag;
        RefuseWords(tag);
        // The caller's own clan is left out, so that a rename can keep the tag and change only the
        // name.
        if (Db.Any($"SELECT 1 FROM clan WHERE folded(tag) = folded({tag}) AND id != {GetClanId(Me) ?? ""}"))
            throw Refused.ClanTagTaken;
    }

    public void ValidateClanName(string name, CancellationToken ct)
    {
        // Spaces are allowed inside a name but not at its ends. As far as characters go, "Red
        // Fox-2" passes, while " Red" and "Red!" do not.
        if (
            name.Length is < TextLimits.ShortestOfClan or > TextLimits.ClanName
            || name.Trim() != name
            || !name.All(letter => char.IsLetterOrDigit(letter) || " ._-".Contains(letter))
            || !TextLimits.IsReadable(name)
        )
            throw Refused.WrongClanName;
        RefuseWords(name);
        if (Db.Any($"SELECT 1 FROM clan WHERE folded(name) = folded({name}) AND id != {GetClanId(Me) ?? ""}"))
            throw Refused.ClanNameTaken;
    }

    public Clan CreateClan(string tag, string name, ClanType clanType, CancellationToken ct)
    {
        if (GetClanId(Me) != null)
            throw Refused.AlreadyInClan;
        ValidateClanTag(tag, ct);
        ValidateClanName(name, ct);
        RequireKnown(clanType);
        // Paid after all checks, so a refused name, tag or type costs nothing.
        Backend.Belongings.Pay(Me, CurrencyIds.Gold, CreateCost);

        var id = Guid.NewGuid().ToString("N");
        // The values follow the order of the table's columns. Avatar and description start empty.
        Db.Execute(
            $"INSERT INTO clan VALUES ({id}, {name}, {tag}, {clanType}, '', {Now}, {FirstPlaces}, '', {Backend.Seasons.Current}, 0)"
        );
        Enter(id, Me, ClanKeys.Leader);
        // The founder's join requests to other clans are deleted, and those clans are told.
        Backend.ClanRequests.EndOf(Me);
        Backend.Players.TellClan(Me);
        // Read again from the database, so that the result already counts the founder as a member.
        return Get(id);
    }

    public void RenameClan(string tag, string name, CancellationToken ct)
    {
        var clan = Require(ClanMemberRolePermission.ChangeClanSettings);
        ValidateClanTag(tag, ct);
        ValidateClanName(name, ct);
        // The price is the same whether the tag, the name or both change.
        Backend.Belongings.Pay(Me, CurrencyIds.Gold, RenameCost);
        Db.Execute($"UPDATE clan SET tag = {tag}, name = {name} WHERE id = {clan}");
        Backend.ClanMessages.Log(clan, ClanNews.Renamed, new ClanLogMessage { ChangedClanTag = tag, ChangedClanName = name });
        TellOthers.OnClanTagAndNameChanged(new OnClanTagAndNameChanged { NewClanTag = tag, NewClanName = name });
        TellFriendsOfAll(clan);
    }

    public void SetClanDescription(string description, CancellationToken ct)
    {
        var clan = Require(ClanMemberRolePermission.ChangeClanSettings);
        // The cleaned text is what gets saved and sent to the others. A shortest length of 0 lets
        // a description be removed.
        var text = TextRules.Clean(description, LongestDescription, shortest: 0);
        Db.Execute($"UPDATE clan SET description = {text} WHERE id = {clan}");
        Backend.ClanMessages.Log(clan, ClanNews.DescriptionChanged);
        TellOthers.OnClanDescriptionChanged(text);
    }

    public void ChangeClanType(ClanType clanType, CancellationToken ct)
    {
        var clan = Require(ClanMemberRolePermission.ChangeClanSettings);
        // An enum value from a client can be any number, so it is checked before it is saved.
        RequireKnown(clanType);
        Db.Execute($"UPDATE clan SET type = {clanType} WHERE id = {clan}");
        Backend.ClanMessages.Log(clan, ClanNews.TypeChanged, new ClanLogMessage { ChangedClanType = (int)clanType });
        TellOthers.OnClanTypeChanged(new OnClanTypeChanged { NewClanType = clanType });
    }

    public string SetClanAvatar(byte[] avatar, CancellationToken ct)
    {
        var clan = Require(ClanMemberRolePermission.ChangeClanSettings);
        // The new id is saved by the callback, which Replace receives along with the old id and
        // the picture.
        var id = Backend.Avatars.Replace(
            Get(clan).AvatarId,
            avatar,
            picture => Db.Execute($"UPDATE clan SET avatar = {picture} WHERE id = {clan}")
        );
        Backend.ClanMessages.Log(clan, ClanNews.AvatarChanged);
        TellOthers.OnClanAvatarChanged(id, avatar);
        TellFriendsOfAll(clan);
        return id;
    }

    public void IncreaseMaxMembersCount(int increaseValue, CancellationToken ct)
    {
        var clan = Require(ClanMemberRolePermission.UpgradeClanMembersCount);
        // Zero or a negative number would otherwise take away places and charge nothing or less.
        if (increaseValue < 1)
            throw Refused.OutOfRange;
        // Added as long, because a huge value would overflow an int: 10 + 2147483647 would become
        // negative and pass the limit below.
        var places = Get(clan).MaxMemberCount + (long)increaseValue;
        if (places > MostPlaces)
            throw Refused.ClanIsLargest;
        // The limit above keeps the value small, so this product fits an int. Five more places
        // cost 50 gold.
        Backend.Belongings.Pay(Me, CurrencyIds.Gold, increaseValue * PlaceCost);
        Db.Execute($"UPDATE clan SET places = {places} WHERE id = {clan}");
        Backend.ClanMessages.Log(clan, ClanNews.PlacesAdded, new ClanLogMessage { ChangedMaxMemberCount = (int)places });
        TellOthers.OnClanMembersCountIncreased(new OnClanMaxMembersCountIncreased { NewMembersCountValue = (int)places });
    }

    public void LeaveClan(CancellationToken ct)
    {
        var clan = MyClan;
        // A leader can only leave as the last member, and Remove then deletes the clan. With
        // others present, they must first pass on the role with AssignLeaderRole.
        if (GetRole(Me) == ClanKeys.Leader && GetMembers(clan).Count > 1)
            throw Refused.LeaderMustStay;
        // The player who has left also receives the event, because their client then resets its counters.
        To<IClansRemoteEventListener>(GetMembers(clan)).OnLeftFromClan(new OnLeftFromClan { MemberId = Me });
        // Logged before the removal: if this was the last member, Remove deletes the clan's
        // entries, and one written later would stay behind without a clan.
        Backend.ClanMessages.Log(clan, ClanNews.Left, new ClanLogMessage { PrimaryMember = Me });
        Remove(clan, Me);
        Backend.Players.TellClan(Me);
    }

    public void KickMember(string memberId, string kickingReason, CancellationToken ct)
    {
        var clan = MyClan;
        // Also covers players without a clan, for whom the id is null.
        if (GetClanId(memberId) != clan)
            throw Refused.UnknownMember;
        if (memberId == Me || !Roles.MayKick(GetRole(Me), GetRole(memberId)))
            throw Refused.NotAllowed;
        var reason = TextRules.Clean(kickingReason, LongestDescription, shortest: 0);
        Backend.ClanMessages.Log(clan, ClanNews.Kicked, new ClanLogMessage { PrimaryMember = memberId, SecondaryMember = Me });
        Remove(clan, memberId);
        // Sent after the removal, so the kicked player is no longer among the clanmates. They get
        // their own event below, and only that one has the reason.
        TellOthers.OnKickedMember(new OnKickedMemberEvent { KickerMemberId = Me, KickedMemberId = memberId });
        To<IClansRemoteEventListener>(memberId).OnKickedEvent(new OnKickedEvent { KickingReason = reason });
        Backend.Players.TellClan(memberId);
    }

    public void AssignRoleToMember(string memberId, int? roleId, CancellationToken ct)
    {
        var clan = MyClan;
        if (GetClanId(memberId) != clan)
            throw Refused.UnknownMember;
        // The pattern also refuses null, so role is a plain int from here on.
        if (roleId is not { } role || !Roles.IsGivable(role))
            throw Refused.OutOfRange;
        // The decision takes the caller's role, the member's present role and the new one. Nobody
        // can change their own role here.
        if (memberId == Me || !Roles.MayAssign(GetRole(Me), GetRole(memberId), role))
            throw Refused.NotAllowed;
        SetRole(clan, memberId, role);
        TellOthers.OnAssignedRoleEvent(
            new OnAssignedRoleEvent
            {
                NewRoleId = role,
                AssignatorMemberId = Me,
                AssigningMemberId = memberId,
            }
        );
    }

    public void AssignLeaderRole(string newLeaderMemberId, int? roleId, CancellationToken ct)
    {
        var clan = MyClan;
        if (GetRole(Me) != ClanKeys.Leader)
            throw Refused.NotAllowed;
        if (newLeaderMemberId == Me || GetClanId(newLeaderMemberId) != clan)
            throw Refused.UnknownMember;
        // This is the role that the old leader takes, not the one for the new leader.
        if (roleId is not { } role || !Roles.IsGivable(role))
            throw Refused.OutOfRange;
        // The new leader is set before the old one steps down, so the clan has two leaders for a
        // moment but never none.
        Db.Execute($"UPDATE clan_member SET role = {ClanKeys.Leader} WHERE player = {newLeaderMemberId}");
        Backend.ClanMessages.Log(
            clan,
            ClanNews.LeaderChanged,
            new ClanLogMessage { PrimaryMember = newLeaderMemberId, SecondaryMember = Me }
        );
        // Adds a second log entry, in which the old leader is both the member concerned and the
        // one who assigned the role.
        SetRole(clan, Me, role);
        TellOthers.OnAssignedLeaderRoleEvent(new OnAssignedLeaderRoleEvent { OldLeaderRole = role, NewLeaderId = newLeaderMemberId });
    }

    /// <summary>
    /// An unknown clan is refused by Get before the request is looked at.
    /// </summary>
    public void RequestToJoinClan(string clanId, CancellationToken ct) => Backend.ClanRequests.AskToJoin(Get(clanId));

    public void InviteToClan(string playerId, CancellationToken ct) => Backend.ClanRequests.Invite(playerId);

    public void CancelJoinRequest(string requestId, CancellationToken ct) => Backend.ClanRequests.CancelJoin(requestId);

    public void CancelInviteRequest(string requestId, CancellationToken ct) => Backend.ClanRequests.CancelInvitation(requestId);

    public void DeclineJoinRequest(string requestId, CancellationToken ct) => Backend.ClanRequests.DeclineJoin(requestId);

    public void DeclineInviteRequest(string requestId, CancellationToken ct) => Backend.ClanRequests.DeclineInvitation(requestId);

    public void DeleteClosedJoinRequest(string requestId, CancellationToken ct) => Backend.ClanRequests.ForgetJoin(requestId);

    public void DeleteClosedInviteRequest(string requestId, CancellationToken ct) => Backend.ClanRequests.ForgetInvitation(requestId);

    public ClanJoinRequest[] GetPlayerJoinRequests(int offset, int length, CancellationToken ct) =>
        Backend.ClanRequests.GetJoins(offset, length, ofClan: false);

    public ClanJoinRequest[] GetClanJoinRequests(int offset, int length, CancellationToken ct) =>
        Backend.ClanRequests.GetJoins(offset, length, ofClan: true);

    public ClanInviteRequest[] GetPlayerInviteRequests(int offset, int length, CancellationToken ct) =>
        Backend.ClanRequests.GetInvitations(offset, length, ofClan: false);

    public ClanInviteRequest[] GetClanInviteRequests(int offset, int length, CancellationToken ct) =>
        Backend.ClanRequests.GetInvitations(offset, length, ofClan: true);

    public int GetClanJoinRequestsCount(CancellationToken ct) =>
        Backend.ClanRequests.Count(ofClan: true, isInvitation: false, isOpen: true);

    /// <summary>
    /// Unread here means closed: a refused invitation counts until a member deletes it with
    /// DeleteClosedInviteRequest.
    /// </summary>
    public int GetClanUnreadInviteRequestsCount(CancellationToken ct) =>
        Backend.ClanRequests.Count(ofClan: true, isInvitation: true, isOpen: false);

    public int GetPlayerInviteRequestsCount(CancellationToken ct) =>
        Backend.ClanRequests.Count(ofClan: false, isInvitation: true, isOpen: true);

    /// <summary>
    /// Counts the player's refused join requests, which stay until DeleteClosedJoinRequest.
    /// </summary>
    public int GetPlayerUnreadJoinRequestsCount(CancellationToken ct) =>
        Backend.ClanRequests.Count(ofClan: false, isInvitation: false, isOpen: false);

    /// <summary>Null for a player without a clan.</summary>
    public string? GetClanId(string player) => Db.Text($"SELECT clan FROM clan_member WHERE player = {player}");

    public List<string> GetMembers(string clan) => Db.All($"SELECT player FROM clan_member WHERE clan = {clan}", row => row.Text(0));

    /// <summary>
    /// Gives an empty string, not null, if no leader is found.
    /// </summary>
    public string GetLeader(string clan) =>
        Db.Text($"SELECT player FROM clan_member WHERE clan = {clan} AND role = {ClanKeys.Leader}") ?? "";

    public Clan Get(string id) => Find(id) ?? throw Refused.UnknownClan;

    public Clan? Find(string id) => Db.First($"SELECT {_clan} FROM clan c WHERE c.id = {id}", Read);

    /// <summary>Returns the caller's clan. Throws an exception if their role does not allow the action.</summary>
    public string Require(ClanMemberRolePermission permission)
    {
        // A caller without a clan gets NotInClan here, before their role is read.
        var clan = MyClan;
        return Roles.May(GetRole(Me), permission) ? clan : throw Refused.NotAllowed;
    }

    /// <summary>Adds a player to a clan and notifies everybody concerned.</summary>
    public void Join(string player, string clanId, JoinClanType how, string acceptor = "")
    {
        // Taken before the player enters, so it serves both to count the places in use and to list
        // those who must hear of the new member.
        var before = GetMembers(clanId);
        if (before.Count >= Get(clanId).MaxMemberCount)
            throw Refused.ClanIsFull;
        Enter(clanId, player, ClanKeys.Member);
        Backend.ClanRequests.EndOf(player);
        // Written after Enter has set the read marks. If a member accepted the request, that
        // member is the author, and the entry counts as one unread log message for the new member.
        Backend.ClanMessages.Log(clanId, ClanNews.Joined, new ClanLogMessage { PrimaryMember = player, SecondaryMember = acceptor });
        // The clan is read again here, so its number of members includes the new one.
        To<IClansRemoteEventListener>(player).OnJoinedToClan(new OnJoinedToClanEvent { Clan = Get(clanId) });
        // Each member gets an event of their own, because PlayerFriend shows the new member as
        // seen by that member.
        foreach (var member in before)
            To<IClansRemoteEventListener>(member)
                .OnMemberJoinedToClan(
                    new OnMemberJoinedToClanEvent
                    {
                        ClanMember = new ClanMember
                        {
                            ClanId = clanId,
                            PlayerFriend = Backend.Friends.See(member, player),
                            RoleId = ClanKeys.Member,
                            CreateDate = Now,
                        },
                        JoinClanType = how,
                        JoinRequestAcceptor = acceptor,
                    }
                );
        Backend.Players.TellClan(player);
    }

    /// <summary>
    /// Queries the database at each use. Methods keep the result in a variable, since after Remove
    /// the caller may have no clan and this would throw an exception.
    /// </summary>
    private string MyClan => GetClanId(Me) ?? throw Refused.NotInClan;

    private IClansRemoteEventListener TellOthers => To<IClansRemoteEventListener>(Backend.Players.GetClanmates(Me));

    /// <summary>
    /// Callers make sure first that the player is in a clan.
    /// </summary>
    private int GetRole(string player) => (int)Db.Long($"SELECT role FROM clan_member WHERE player = {player}");

    private void SetRole(string clan, string player, int role)
    {
        Db.Execute($"UPDATE clan_member SET role = {role} WHERE player = {player}");
        Backend.ClanMessages.Log(
            clan,
            ClanNews.RoleAssigned,
            new ClanLogMessage
            {
                PrimaryMember = player,
                SecondaryMember = Me,
                AssignedRole = role,
            }
        );
    }

    // Messages from before the player joined do not count as unread.
    private void Enter(string clan, string player, int role)
    {
        // One mark serves for chat and log, as both take their ids from the same table.
        var last = Db.Long($"SELECT MAX(id) FROM clan_entry WHERE clan = {clan}");
        Db.Execute($"INSERT INTO clan_member VALUES ({player}, {clan}, {role}, {Now}, {last}, {last})");
    }

    /// <summary>
    /// Also deletes the player's statistics in this clan. When nobody is left, the requests,
    /// entries, statistics and the clan itself go too.
    /// </summary>
    private void Remove(string clan, string player)
    {
        Db.Execute($"DELETE FROM clan_member WHERE player = {player}");
        Db.Execute($"DELETE FROM clan_stat WHERE clan = {clan} AND player = {player}");
        if (Db.Any($"SELECT 1 FROM clan_member WHERE clan = {clan}"))
            return;
        Backend.ClanRequests.EndClan(clan);
        Db.Execute($"DELETE FROM clan_entry WHERE clan = {clan}");
        Db.Execute($"DELETE FROM clan_stat WHERE clan = {clan}");
        // Read while the clan still exists, since Get throws an exception once the row is gone.
        // The picture is dropped only after no clan row refers to it.
        var sign = Get(clan).AvatarId;
        Db.Execute($"DELETE FROM clan WHERE id = {clan}");
        Backend.Avatars.Forget(sign);
    }

    private void TellFriendsOfAll(string clan)
    {
        foreach (var member in GetMembers(clan))
            Backend.Players.TellClan(member);
    }

    /// <summary>
    /// A word is also found inside longer ones and in any case: "bad" refuses "Badgers".
    /// </summary>
    private void RefuseWords(string text)
    {
        if (Backend.Settings.RestrictedWords.Any(word => text.Contains(word, StringComparison.OrdinalIgnoreCase)))
            throw Refused.RestrictedWord;
    }

    private static CurrencyAmount InGold(int amount) => new() { CurrencyId = CurrencyIds.Gold, Value = amount };

    /// <summary>
    /// The positions match the column list in _clan. They start at 0 here, while ORDER BY counts
    /// from 1, so index 6 is its column 7.
    /// </summary>
    private static Clan Read(Row row) =>
        new()
        {
            Id = row.Text(0),
            Name = row.Text(1),
            Tag = row.Text(2),
            ClanType = (ClanType)row.Int(3),
            AvatarId = row.Text(4),
            CreateDate = row.Long(5),
            MebersCount = row.Int(6),
            MaxMemberCount = row.Int(7),
            Description = row.Text(8),
        };
}
