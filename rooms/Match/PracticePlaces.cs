using Korvanth.Rooms.Server;

namespace Korvanth.Rooms.Match;

/// <summary>Fills public rooms with bots, and removes them when players need their places.</summary>
internal sealed class PracticePlaces(MatchRules match, IPracticeHost host)
{
    private const double FirstAfter = 1;
    private const double NextAfter = 2;
    private const double GiveUpAfter = 10;
    private const double AloneSeconds = 25;

    /// <summary>A bot who has opened the match itself waits for friends that long.</summary>
    private const double HostSeconds = 600;

    private double? _nextAt;
    private double _askedAt;
    private int _underWay;
    private double? _aloneSince;
    private bool _hasSeenPersons;

    private ServerRoom Room => match.Room;
    private int Target => Math.Min(match.Server.Options.PracticeTarget, Room.Options.MaxPlayers);

    public void OnEntered(Member member)
    {
        if (member.IsPractice)
            _underWay = Math.Max(0, _underWay - 1);
    }

    /// <summary>A dead bot can make room for a player without anybody noticing.</summary>
    public void OnObjectDestroyed(Member owner)
    {
        if (owner.IsPractice && !match.IsRanked && Room.Members.Count > Target)
            Room.SendAway(owner);
    }

    public void Step()
    {
        var now = match.Server.Now;
        if (Room.ActivePersons > 0)
        {
            (_aloneSince, _hasSeenPersons) = (null, true);
            if (IsWanted)
                Ask(now);
            return;
        }
        _nextAt = null;
        var patience =
            match.IsRanked ? Room.Options.PlayerTtl / 1000.0
            : _hasSeenPersons ? AloneSeconds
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

    private void Ask(double now)
    {
        _nextAt ??= now + FirstAfter;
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
