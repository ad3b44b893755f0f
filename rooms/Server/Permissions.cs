/*
 * Sorts the entries of a property table into allowed and refused ones, one key at a time. OfRoom,
 * OfPlayer and Brought each give Split a test, which reads the room's present rules, table and
 * options, so a key can be allowed in one room and refused in another. Player names are cleaned
 * before they are tested. Nothing here writes to the room.
 */
using System.Collections.Frozen;
using Korvanth.Rooms.Match;

namespace Korvanth.Rooms.Server;

/// <summary>Decides which properties a client may write. For refused values the client gets the server's values back.</summary>
internal static class Permissions
{
    /// <summary>
    /// MayWrite refuses these even to the master client.
    /// </summary>
    private static readonly FrozenSet<string> _fixedWithRoom =
    [
        MatchKeys.GameMode,
        MatchKeys.LevelName,
        MatchKeys.SandboxFilter,
        MatchKeys.Region,
        MatchKeys.GameType,
        MatchKeys.SessionId,
        MatchKeys.GameVersion,
        MatchKeys.SeasonNumber,
        MatchKeys.SeasonId,
        MatchKeys.ExpectedPlayers,
        MatchKeys.ExpectedClans,
    ];
    /// <summary>
    /// Refused whoever asks, and also when the value is null, unlike the set below.
    /// </summary>
    private static readonly FrozenSet<string> _serversOfPlayer = [MatchKeys.MatchTeam, MatchKeys.RankResult];

    /// <summary>Players must not be able to change their own health. Clearing the whole table is allowed.</summary>
    private static readonly FrozenSet<string> _reckonedByClients =
    [
        MatchKeys.Health,
        MatchKeys.Armor,
        MatchKeys.SpawnTime,
        MatchKeys.DeathTime,
        MatchKeys.Helmet,
        MatchKeys.Untouchable,
        MatchKeys.UntouchableDuration,
        MatchKeys.HitsLogs,
        MatchKeys.WeaponKills,
        MatchKeys.LevelChangeTime,
    ];

    /// <summary>
    /// Code 199 is the highest that a client can raise, and below it the codes that MatchEvents
    /// counts as the server's are refused too.
    /// </summary>
    public static bool MayRaise(byte code) => code < 200 && !MatchEvents.IsFromServer(code);

    public static (Hashtable Allowed, Hashtable Refused) OfRoom(ServerRoom room, Member from, Hashtable changes) =>
        Split(changes, (key, value) => from.Number == room.Master && MayWrite(room, key, value));

    /// <summary>
    /// The master client may also write to another player's table, but not the name. The specific
    /// keys stand above the general byte and text arms, which decide about the rest.
    /// </summary>
    public static (Hashtable Allowed, Hashtable Refused) OfPlayer(ServerRoom room, Member from, Member target, Hashtable changes) =>
        Split(
            WithCleanName(changes),
            (key, value) =>
                (from == target || from.Number == room.Master)
                && key switch
                {
                    PhotonPlayer.NameKey => from == target && value is string,
                    byte => false,
                    MatchKeys.Team => MayChooseTeam(room, from),
                    // In this mode the score is the player's level.
                    MatchKeys.Score when room.Rules?.Mode == ModeNames.ArmsRace => value is null or 0,
                    string name => MayWriteOfPlayer(room, name, value),
                    _ => true,
                }
        );

    /// <summary>Returns the allowed properties of a player who joins.</summary>
    public static Hashtable Brought(ServerRoom room, Hashtable table) =>
        Split(
            WithCleanName(table),
            (key, value) =>
                value != null
                && key switch
                {
                    PhotonPlayer.NameKey => value is string,
                    byte => false,
                    MatchKeys.Team => IsFreeOfTeams(room),
                    string name => MayWriteOfPlayer(room, name, value),
                    _ => true,
                }
        ).Allowed;

    /// <summary>
    /// With rules, a value of the reckoned set passes only as null: Health = 100 is refused, Health
    /// = null is allowed. Without rules both pass. Clan texts have a length limit in either case.
    /// </summary>
    private static bool MayWriteOfPlayer(ServerRoom room, string name, object? value) =>
        !_serversOfPlayer.Contains(name)
        && (value == null || room.Rules == null || !_reckonedByClients.Contains(name))
        && name switch
        {
            MatchKeys.ClanTag => value is null or string { Length: <= TextLimits.ClanTag },
            MatchKeys.ClanName => value is null or string { Length: <= TextLimits.ClanName },
            _ => true,
        };

    /// <summary>Removes letters that the game can't show, and characters that would affect the text around the name, such as line breaks.</summary>
    private static Hashtable WithCleanName(Hashtable table)
    {
        // A name of another type passes through here and is refused by the tests afterwards.
        if (table[PhotonPlayer.NameKey] is not string name)
            return table;
        // Filtering comes before counting, so removed characters don't use up the limit. Runes
        // keep surrogate pairs whole.
        var clean = string.Concat(name.EnumerateRunes().Where(TextLimits.IsReadable).Take(TextLimits.PlayerName));
        return clean == name ? table : new Hashtable(table) { [PhotonPlayer.NameKey] = clean };
    }

    /// <summary>
    /// Without rules or in an unranked room the comparison with MayEnd is null != false, which is
    /// true, so the master client may set the final states there. The expected users can only be
    /// emptied, and the wanted state only set to 0.
    /// </summary>
    private static bool MayWrite(ServerRoom room, object key, object? value) =>
        key switch
        {
            Room.IsOpenKey or Room.IsVisibleKey => value is bool,
            Room.ExpectedUsersKey => value is string[] { Length: 0 },
            byte => false,
            MatchKeys.WantedState => value is byte and 0,
            // The server decides when a ranked match is over, and who has won.
            MatchKeys.FinalWinTeam => room.Rules?.Ranked == null,
            MatchKeys.State => value is not >= MatchStates.Winners || room.Rules?.Ranked?.MayEnd != false,
            MatchKeys.GameFailedErrorMsg => false,
            string name => !_fixedWithRoom.Contains(name) && !name.EndsWith(MatchKeys.VotingStateSuffix, StringComparison.Ordinal),
            _ => true,
        };

    /// <summary>In private matches the master client changes the teams at half-time.</summary>
    private static bool MayChooseTeam(ServerRoom room, Member from) =>
        IsFreeOfTeams(room) || from.Number == room.Master && room.Table[MatchKeys.GameType] is not (null or 0);

    /// <summary>
    /// Teams are free while the room's table has no game mode, or if the room is for one player.
    /// MaxPlayers = 0 means no limit and does not count as one.
    /// </summary>
    private static bool IsFreeOfTeams(ServerRoom room) => !room.Table.ContainsKey(MatchKeys.GameMode) || room.Options.MaxPlayers == 1;

    private static (Hashtable Allowed, Hashtable Refused) Split(Hashtable changes, Func<object, object?, bool> mayWrite)
    {
        var (allowed, refused) = (new Hashtable(), new Hashtable());
        foreach (var (key, value) in changes)
            (mayWrite(key, value) ? allowed : refused)[key] = value;
        return (allowed, refused);
    }
}
