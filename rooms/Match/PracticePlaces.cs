using Korvanth.Rooms.Server;

namespace Korvanth.Rooms.Match;

/// <summary>Fills public rooms with bots, and removes them when players need their places.</summary>
internal sealed class PracticePlaces(MatchRules match, IPracticeHost host)
{
    private const double FirstAfter = 1;

    /// <summary>By then, a person whom nobody has joined has left the room to search again.</summary>
    private const double FirstAfterSearch = 10;

    /// <summary>The longest time between a search's last look at the rooms of others and the room that it opens itself.</summary>
    private const double SearchSeconds = 4;
    private const double NextAfter = 2;
    private const double GiveUpAfter = 10;
    private const double AloneSeconds = 25;

    /// <summary>A bot who has opened the match itself waits for friends that long.</summary>
    private const double HostSeconds = 600;

    private double? _nextAt;
    private double _askedAt;
    private int _underWay;
    private double? _aloneSince;

    /// <summary>Somebody has joined the player who opened the room.</summary>
    private bool _hasSeenOthers;

    private ServerRoom Room => match.Room;

    /// <summary>
    /// Bots come until there are this many players. Friends who have chosen the same team get as many opponents, but never more bots than a
    /// player who is alone.
    /// </summary>
    private int Target
    {
        get
        {
            var usual = match.Server.Options.PracticeTarget;
            var sides = Room.Members.Where(member => !member.IsPractice).Select(MatchRules.SideOf).ToArray();
            var friends = Math.Max(sides.Count(side => side == Side.Ct), sides.Count(side => side == Side.Tr));
            var even = Math.Min(2 * friends, sides.Length + usual - 1);
            return Math.Min(Math.Max(usual, even), Room.Options.MaxPlayers);
        }
    }

    public void OnEntered(Member member)
    {
        if (member.IsPractice)
            _underWay = Math.Max(0, _underWay - 1);
    }

    /// <summary>A dead bot can make room for a player without anybody noticing, unless its team is already the smaller one.</summary>
    public void OnObjectDestroyed(Member owner)
    {
        if (!owner.IsPractice || match.IsRanked || Room.Members.Count <= Target)
            return;
        var side = MatchRules.SideOf(owner);
        if (match.Of(side).Count() >= match.Of(side == Side.Tr ? Side.Ct : Side.Tr).Count())
            Room.SendAway(owner);
    }

    public void Step()
    {
        var now = match.Server.Now;
        // Also bots: they go on to the next match even if the last person has left shortly before.
        _hasSeenOthers |= Room.Members.Count > 1;
        if (Room.ActivePersons > 0)
        {
            _aloneSince = null;
            if (IsWanted)
                Ask(now);
            return;
        }
        _nextAt = null;
        var patience =
            match.IsRanked ? Room.Options.PlayerTtl / 1000.0
            : _hasSeenOthers ? AloneSeconds
            : HostSeconds;
        if (
            now - (_aloneSince ??= now) >= patience
            && Room.Members.Find(member => member is { IsPractice: true, IsActive: true }) is { } left
        )
            Room.SendAway(left);
    }

    private bool IsWanted =>
        match.IsPublic
        && !match.IsRanked
        && Room.IsVisible
        && Room.IsOpen
        && Room.Options.MaxPlayers >= 2
        && match.State < MatchStates.Winners;

    /// <summary>
    /// Two friends who press PLAY at the same moment open a room each. Bots in both would keep them apart. Without bots, the friend in the later
    /// room searches again and finds the other one.
    /// </summary>
    private bool IsOpenedBesideAnother =>
        match.Server.Rooms.Any(other =>
            Room.CreatedAt - other.CreatedAt < SearchSeconds
            && (other.CreatedAt, other.Name).CompareTo((Room.CreatedAt, Room.Name)) < 0
            && (other.GameVersion, other.Lobby) == (Room.GameVersion, Room.Lobby)
            && other is { IsVisible: true, IsOpen: true, ActivePersons: > 0, Rules: { IsPublic: true } rules }
            && rules.Mode == match.Mode
        );

    private void Ask(double now)
    {
        _nextAt ??= now + (IsOpenedBesideAnother ? FirstAfterSearch : FirstAfter);
        if (now - _askedAt > GiveUpAfter)
            _underWay = 0;
        if (now < _nextAt || Room.Members.Count + _underWay >= Target)
            return;
        _nextAt = now + NextAfter;
        _askedAt = now;
        _underWay++;
        host.RoomWanted(Room.Name, Room.GameVersion, 1);
    }
}
