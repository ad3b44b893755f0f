using Korvanth.Rooms.Client;
using Korvanth.Rooms.Server;

namespace Korvanth.Rooms.Match;

/// <summary>
/// Watches whether the master client does what all others wait for: it creates the services of the match and publishes its states. If it does
/// not, for example because its player has left for the menu or its computer is slow, the next player who has loaded the level takes over.
/// </summary>
internal sealed class MasterWatch(MatchRules match)
{
    /// <summary>In seconds.</summary>
    private const double Patience = 20;

    private double _nextLook;
    private double? _waitingSince;

    private ServerRoom Room => match.Room;

    private bool IsWaiting =>
        match.State == MatchStates.None
        || match.Int(MatchKeys.WantedState) != MatchStates.None
        || !Room.Views.Keys.Any(static id => ViewIds.OwnerOf(id) == 0);

    public void Step()
    {
        var now = match.Server.Now;
        if (now < _nextLook)
            return;
        _nextLook = now + 1;
        if (!IsWaiting || FindNext() is not { } next)
            _waitingSince = null;
        else if (now - (_waitingSince ??= now) >= Patience)
        {
            _waitingSince = null;
            EngineLog.Info($"Player {Room.Master} does not start the match {Room.Name}. {next} takes over.");
            Room.HandMasterTo(next.Number);
        }
    }

    /// <summary>Everybody gets a turn, so that the match also begins if several players do nothing.</summary>
    private Member? FindNext()
    {
        Member? first = null;
        foreach (var member in Room.Members)
        {
            if (member.Number == Room.Master || member is not { IsActive: true, IsPractice: false, HasLoaded: true })
                continue;
            if (member.Number > Room.Master)
                return member;
            first ??= member;
        }
        return first;
    }
}
