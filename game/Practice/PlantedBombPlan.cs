using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// The plan from the plant to the end of the bomb. Raiders guard it from behind cover. Guards come back together, and one of them defuses
/// while the others keep watch. The last guard often saves their rifle instead. Everybody leaves in time to survive the explosion.
/// </summary>
/// <param name="lot">A random number that all bots of the team share.</param>
internal sealed class PlantedBombPlan(LevelWays ways, PracticeSettings settings, PracticeMemory memory, int lot)
{
    /// <summary>The speed of a player who runs with a rifle through streets, in metres per second.</summary>
    private const float RunningSpeed = 4;

    // Distances from the bomb as multiples of the explosion's radius: where a healthy player survives, how far players run if they have time,
    // and how far a guard runs to save a rifle. No raider runs that far.
    private const float SafeShare = 0.8f;
    private const float FleeingShare = 1.05f;
    private const float HidingShare = 1.25f;

    /// <summary>Seconds to spare on the way out, and before the explosion when even the farthest player leaves.</summary>
    private const float SecondsToSpare = 2;
    private const float LongestFlight = 14;

    /// <summary>How far from the bomb raiders wait, in metres, and how many of the best places they use.</summary>
    private const float NearestCover = 8;
    private const float FarthestCover = 25;
    private const int Covers = 6;

    /// <summary>The distance between two of these places, in metres.</summary>
    private const float CoversApart = 5;

    /// <summary>One in this many places around the bomb counts when a bot judges how open a spot is.</summary>
    private const int Sample = 4;

    /// <summary>Within this distance, in metres, raiders hear that somebody defuses.</summary>
    private const float Heard = 25;

    /// <summary>Metres from the bomb at which guards wait for each other, and the seconds that must remain for waiting.</summary>
    private const float RetakeDistance = 16;
    private const float SecondsToWait = 24;

    /// <summary>If less time than this remains after the way to the bomb and defusing it, a guard runs and no longer stops to fight.</summary>
    private const float SecondsToHurry = 4;

    /// <summary>With this many seconds left for fighting, guards no longer wait behind corners.</summary>
    private const float SecondsToLurk = 6;

    private const float SecondsWithoutKit = 10;

    /// <summary>Under fire, a guard goes on defusing if less time than this would remain for the fight, or if it takes no longer.</summary>
    private const float SecondsToFight = 3;
    private const float LastSeconds = 1.5f;

    /// <summary>Nobody defuses while an enemy is nearer than this, in metres.</summary>
    private const float Beside = 5;

    /// <summary>The last guard may save a gun of at least this price, in dollars, from this many raiders.</summary>
    private const int SavedPrice = 1000;
    private const int TooManyRaiders = 2;

    /// <summary>If the round began with the planted bomb, guards gather this many metres before it, behind two doors.</summary>
    private const float GatherDistance = 22;

    private static readonly Vector3 _eye = new(0, 1.5f, 0);
    private static readonly Vector3 _top = new(0, 0.4f, 0);

    private readonly bool _wouldSave = Rand.Value < settings.SavingShare;
    private Vector3[]? _covers;
    private Vector3[]? _doors;

    /// <summary>Where the bot survives the explosion. Null until it leaves.</summary>
    private Vector3? _refuge;

    /// <param name="gathering">
    /// Seconds until the guards attack together. Null if the bomb was planted during the round, so that they come from everywhere.
    /// </param>
    /// <returns>Null after the bomb was defused or has exploded.</returns>
    public PracticeAim? Find(PlayerController own, BombManager bomb, float? gathering)
    {
        if (bomb.Fuse.IsDefused || bomb.Fuse.IsDetonated())
            return null;
        var place = bomb.GetBombPosition();
        var left = (float)(Parameters.DetonationDuration - (PhotonNetwork.time - bomb.PlantTimestamp));
        if (_refuge is { } refuge)
            return new PracticeAim(refuge, IsUrgent: true);
        return own.Team == Team.Ct ? Retake(own, bomb, place, left, gathering) : Guard(own, bomb, place, left);
    }

    private static BombParameters Parameters => ((DefuseController)GameController.Instance).BombParameters;

    /// <summary>Whether the bomb will explode and the way out takes all the time that is left.</summary>
    private bool MustLeave(PlayerController own, BombManager bomb, Vector3 place, float left) =>
        left < LongestFlight && !bomb.Fuse.IsInTime && left < FindWayOut(own, place, SafeShare).Length / RunningSpeed + SecondsToSpare;

    private (Vector3 End, float Length) FindWayOut(PlayerController own, Vector3 bomb, float share) =>
        ways.FindWayOut(own.Transform.Position, bomb, share * Parameters.DamageRadius);

    private PracticeAim Leave(PlayerController own, Vector3 bomb, float share = FleeingShare)
    {
        _refuge = FindWayOut(own, bomb, share).End;
        return new PracticeAim(_refuge.Value, IsUrgent: true);
    }

    private PracticeAim Guard(PlayerController own, BombManager bomb, Vector3 place, float left)
    {
        if (MustLeave(own, bomb, place, left))
            return Leave(own, place);
        if (bomb.Fuse.IsDefuserActive() && LevelWays.Flat(own.Transform.Position - place) < Heard)
            return new PracticeAim(place, IsHasty: true);
        _covers ??= FindCovers(place);
        return new PracticeAim(_covers.Length > 0 ? _covers[(lot + PracticeTeam.Rank(own)) % _covers.Length] : place);
    }

    /// <summary>Finds places in sight of the bomb that can be seen from few others.</summary>
    private Vector3[] FindCovers(Vector3 bomb)
    {
        var around = ways.PlacesAround(bomb, 0, FarthestCover).Where((_, i) => i % Sample == 0).ToArray();
        var covers = new List<Vector3>();
        foreach (
            var spot in ways.PlacesAround(bomb, NearestCover, FarthestCover)
                .Where(spot => LevelWays.IsFree(spot + _eye, bomb + _top))
                .OrderBy(spot => around.Count(other => LevelWays.IsFree(spot + _eye, other + _eye)))
        )
            if (covers.Count < Covers && covers.TrueForAll(other => Vector3.Distance(other, spot) > CoversApart))
                covers.Add(spot);
        return [.. covers];
    }

    /// <summary>The nearest player defuses, the others keep watch. Nobody goes in alone while there is time.</summary>
    private PracticeAim Retake(PlayerController own, BombManager bomb, Vector3 place, float left, float? gathering)
    {
        var needed = own.Weaponry.Kit is { Parameters: DefuseKitParameters kit } ? kit.DefuseDuration : SecondsWithoutKit;
        if (bomb.Fuse.IsLocalDefuser())
        {
            var rest = needed - (PhotonNetwork.time - bomb.Fuse.DefuseStartTimestamp);
            if (rest > left)
                return Leave(own, place);
            var hasNoTime = left < needed + SecondsToFight && memory.FindEnemy(place, Beside, seconds: 1) == null;
            return new PracticeAim(place, PracticeDeed.Defuse, IsUrgent: hasNoTime || rest < LastSeconds);
        }
        if (gathering > 0 && FindDoor(own, place) is { } door)
            return new PracticeAim(door, IsHasty: true);
        var away = LevelWays.Flat(own.Transform.Position - place);
        var isNearest = !bomb.Fuse.IsDefuserActive() && PracticeTeam.IsNearest(own, place);
        needed += away / RunningSpeed;
        if (isNearest ? left < needed : MustLeave(own, bomb, place, left))
            return Leave(own, place);
        if (gathering == null && IsSaving(own))
            return Leave(own, place, HidingShare);
        needed += SecondsToHurry;
        if (
            gathering == null
            && left > SecondsToWait
            && away > RetakeDistance - 3
            && away < RetakeDistance + 4
            && HasFriendsBehind(own, place)
        )
            return new PracticeAim(own.Transform.Position);
        var (isHasty, hasEnemies) = (gathering != null && left < needed + SecondsToLurk, PracticeTeam.CountLiving(Team.Tr) > 0);
        Vector3? screen = hasEnemies ? place : null;
        if (isNearest)
            return new PracticeAim(place, PracticeDeed.Defuse, IsHasty: isHasty, IsUrgent: left < needed || !hasEnemies, Screen: screen);
        var spots = ways.PlacesAround(place, 3, 9);
        return new PracticeAim(
            spots.Length > 0 ? spots[(lot + PracticeTeam.Rank(own) * 5) % spots.Length] : place,
            IsHasty: isHasty,
            Screen: screen
        );
    }

    /// <summary>The round is as good as lost, and a rifle is worth more in the next one.</summary>
    private bool IsSaving(PlayerController own) =>
        _wouldSave
        && PracticeTeam.CountLiving(own.Team) == 1
        && PracticeTeam.CountLiving(own.Team.GetOpposite()) >= TooManyRaiders
        && own.Weaponry.GetBestWeapon().Parameters.Cost >= SavedPrice;

    private static bool HasFriendsBehind(PlayerController own, Vector3 bomb) =>
        PracticeTeam.Living(own.Team).Any(other => other != own && LevelWays.Flat(other.Transform.Position - bomb) > RetakeDistance + 4);

    /// <summary>Two of three players use the shortest way, the third another one.</summary>
    private Vector3? FindDoor(PlayerController own, Vector3 bomb)
    {
        _doors ??= [.. ways.FindRoutes(own.Transform.Position, bomb).Select(route => LevelWays.PlaceBeforeEnd(route, GatherDistance))];
        return _doors.Length > 0 ? _doors[(PracticeTeam.Rank(own) % 3 == 2 ? 1 : 0) % _doors.Length] : null;
    }
}
