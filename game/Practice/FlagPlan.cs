using Korvanth.Vashmere.Match.CaptureTheFlag;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// The plan for capture the flag: some players fetch the enemy's flag, one escorts its carrier, one defends, and all try to get their own
/// flag back.
/// </summary>
internal sealed class FlagPlan(LevelWays ways)
{
    /// <summary>One player stays at home if the team has at least this many.</summary>
    private const int EnoughToGuard = 4;

    /// <summary>After this many seconds an attacker tries another route.</summary>
    private const float SecondsPerWay = 40;
    private const int GroupSize = 3;
    private const float DoorDistance = 12;

    /// <summary>Within this distance of the flag, in metres, attackers run straight for it.</summary>
    private const float LastRun = 24;

    /// <summary>The middles of the routes between the bases. Both teams use the same ones, or else one would have the shorter ways.</summary>
    private Vector3[]? _crossings;

    public PracticeAim? Find(PlayerController own)
    {
        var flags = FlagManager.Instance;
        var (home, enemy) = (flags.GetBase(own.Team), own.Team.GetOpposite());
        var (ownFlag, enemyFlag) = (flags.GetFlagState(own.Team), flags.GetFlagState(enemy));
        if (enemyFlag.Status == FlagStatus.Carried && enemyFlag.CarrierViewId == own.ViewId)
            return new PracticeAim(home, IsUrgent: true);
        if (ownFlag.Status == FlagStatus.Dropped && PracticeTeam.IsNearest(own, flags.GetFlagPosition(own.Team)))
            return new PracticeAim(flags.GetFlagPosition(own.Team), IsUrgent: true);
        var (rank, count) = (PracticeTeam.Rank(own), PracticeTeam.Members(own.Team).Count());
        // The enemy who carries our flag has to come this way. While both flags are away nobody can score, so all of the team hunt the carrier.
        if (ownFlag.Status == FlagStatus.Carried && (enemyFlag.Status == FlagStatus.Carried || (rank + 1) % 2 == 0))
            return Approach(own, flags.GetBase(enemy), rank);
        if (count >= EnoughToGuard && rank == count - 1)
            return Around(home, rank);
        if (enemyFlag.Status == FlagStatus.Carried)
            return Escort(own, enemyFlag.CarrierViewId) ?? Around(home, rank);
        return enemyFlag.CanBePickedUp() ? Approach(own, flags.GetFlagPosition(enemy), rank) : null;
    }

    /// <summary>Follows a few steps behind the carrier, because enemies come from there.</summary>
    private static PracticeAim? Escort(PlayerController own, int carrierViewId) =>
        PlayerManager.Instance.Players.FirstOrDefault(player => player.ViewId == carrierViewId) is { IsDead: false } carrier
        && carrier.Team == own.Team
            ? new PracticeAim(carrier.Transform.Position - carrier.Transform.Forward * 2.5f)
            : null;

    private PracticeAim Around(Vector3 place, int number)
    {
        var spots = ways.PlacesAround(place, 2, 10);
        return new PracticeAim(spots.Length > 0 ? spots[(number + (int)(Time.Now / SecondsPerWay)) % spots.Length] : place);
    }

    /// <summary>Finds the routes between the bases. They differ most in the middle of a level.</summary>
    private Vector3[] FindCrossings()
    {
        var (guards, raiders) = (FlagManager.Instance.GetBase(Team.Ct), FlagManager.Instance.GetBase(Team.Tr));
        var routes = ways.FindRoutes(guards, raiders, door: Vector3.Distance(guards, raiders) / 2, width: 6);
        return [.. routes.Select(route => LevelWays.PlaceBeforeEnd(route, LevelWays.Length(route) / 2))];
    }

    /// <summary>Sends each group of attackers along a different route.</summary>
    private PracticeAim Approach(PlayerController own, Vector3 goal, int rank)
    {
        _crossings ??= FindCrossings();
        if (_crossings.Length == 0)
            return new PracticeAim(goal);
        // Over time, each route of one team meets each route of the other. Three together get through where one after the other falls.
        var turn = (int)(PhotonNetwork.time / SecondsPerWay);
        var shift = own.Team == Team.Ct ? 0 : turn / _crossings.Length;
        var crossing = _crossings[(turn + shift + rank / GroupSize) % _crossings.Length];
        var away = LevelWays.Flat(own.Transform.Position - goal);
        var isPast = away < LevelWays.Flat(crossing - goal) + DoorDistance / 4;
        return new PracticeAim(goal, Via: isPast ? null : crossing, IsUrgent: away < LastRun);
    }
}
