using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// The plan for rounds with a bomb. Raiders gather in front of a site, attack it together through different entrances, plant, and guard
/// the bomb. Guards hold both sites and help where the fight is. After the plant one of them defuses while the others keep
/// watch.
/// </summary>
internal sealed class BombPlan(LevelWays ways, Guide guide, PracticeSettings settings, PracticeMemory memory)
{
    /// <summary>Seconds needed to get away from the bomb.</summary>
    private const float SecondsToFlee = 9;

    /// <summary>The radius of a site in metres.</summary>
    private const float SiteRadius = 18;

    /// <summary>The size in metres of the place where raiders gather. It includes a terrace above them, but no floor below.</summary>
    private static readonly Vector3 _gathering = new(10, 3.6f, 10);

    /// <summary>After this many seconds, a waiting raider goes to another place there.</summary>
    private const float SecondsPerPlace = 14;

    /// <summary>Early in the round, before raiders come, each guard changes to the next post. The last of them begins.</summary>
    private const float LastChange = 24;
    private const float ChangesApart = 4;

    /// <summary>Each lost teammate brings the attack forward by this many seconds.</summary>
    private const float SecondsPerLoss = 15;

    /// <summary>After this many deaths at a site, the attackers choose the other one and the defenders send help.</summary>
    private const int HeavyLosses = 2;

    /// <summary>
    /// Metres from the planted bomb at which guards wait for each other, and the seconds that must remain for waiting.
    /// </summary>
    private const float RetakeDistance = 16;
    private const float SecondsToWait = 24;

    /// <summary>If less time than this remains after the way to the bomb and defusing it, a guard runs and no longer stops to fight.</summary>
    private const float SecondsToSpare = 4;
    private const float RunningSpeed = 4.5f;

    /// <summary>
    /// If every round begins with a planted bomb, the guards gather this many metres before it, behind two doors, and attack
    /// together after this many seconds.
    /// </summary>
    private const float GatherDistance = 22;
    private const float SecondsToGather = 19.5f;

    /// <summary>With this many seconds left for fighting, they no longer wait behind corners.</summary>
    private const float SecondsToLurk = 6;

    /// <summary>The player plants with their hands, so the feet must be well inside the site.</summary>
    private static readonly Vector3 _siteMargin = new(1.5f, 0, 1.5f);

    /// <summary>One in this many guards starts the round in front of the site.</summary>
    private const int Scouts = 8;

    private readonly BombSite[] _sites = [.. BombManager.Instance.BombSites.OrderBy(site => site.Type)];
    private readonly Post[][] _posts = [.. guide.Posts.GroupBy(post => post.Site).OrderBy(site => site.Key).Select(site => site.ToArray())];

    /// <summary>The entrances of each site for raiders.</summary>
    private readonly Entry[][] _entries =
    [
        .. guide.Entries.GroupBy(entry => entry.Site).OrderBy(site => site.Key).Select(site => site.ToArray()),
    ];

    private double _round = -1;
    private float _startedAt,
        _attackAfter;
    private int _site,
        _lot;
    private bool _hasAttacked,
        _hasEntered,
        _hasChanged,
        _beganWithBomb;

    /// <summary>The site that a guard has gone to help.</summary>
    private int? _hotSite;

    /// <summary>Where guards gather before they attack together. Null until the bomb is planted.</summary>
    private Vector3[]? _doors;

    public PracticeAim? Find(PlayerController own)
    {
        var bomb = BombManager.Instance;
        var isGuideComplete = _posts.Length == _sites.Length && _entries.Length == _sites.Length && guide.Watches.Length > 0;
        if (!isGuideComplete || !bomb.IsPlanted() && !bomb.Carrier.IsBomberInitialized())
            return null;
        BeginRound(own);
        if (bomb.IsPlanted() || _hasAttacked || _hotSite != null)
            ways.TakeShortest();
        if (bomb.IsPlanted())
            return own.Team == Team.Ct ? Retake(own, bomb) : Guard(own, bomb);
        return own.Team == Team.Tr ? Attack(own, bomb) : Defend(own);
    }

    /// <summary>All bots of a team use the same random numbers, so they choose the same plan.</summary>
    private void BeginRound(PlayerController own)
    {
        var round = PhotonNetwork.room!.GetRoundStartTime();
        if (round != _round)
        {
            _round = round;
            var dice = new Random((int)(round * 10) + (int)own.Team);
            (_site, _lot) = (dice.Next(_sites.Length), dice.Next(1000));
            _attackAfter = Maths.Lerp(settings.AttackAfter.X, settings.AttackAfter.Y, dice.NextSingle());
            (_hasAttacked, _hasEntered, _hasChanged, _hotSite, _startedAt, _doors) = (false, false, false, null, 0, null);
            memory.BeginRound();
            ways.AvoidSomePlaces();
        }
        if (
            _startedAt == 0
            && GameController.Instance.CurrentStateId is var state and (MatchStates.RoundPlaying or MatchStates.BombPlanted)
        )
            (_startedAt, _beganWithBomb) = (Time.Now, state == MatchStates.BombPlanted);
    }

    private float SecondsPlayed => _startedAt > 0 ? Time.Now - _startedAt : 0;

    private PracticeAim Attack(PlayerController own, BombManager bomb)
    {
        if (FindLostBomb() is { } lost && PracticeTeam.IsNearest(own, lost))
            return new PracticeAim(lost);
        ChangeSite(own);
        var site = _sites[_site].Bounds;
        var rank = PracticeTeam.Rank(own);
        // Two of three players use one entrance, the third another one.
        var entries = _entries[_site];
        var entry = entries[(_lot + (rank % 3 == 2 ? 1 : 0)) % entries.Length];
        if (!IsTimeToAttack(site.Center))
            return Within(new Box(entry.From, _gathering), rank + (int)(SecondsPlayed / SecondsPerPlace + rank * 0.4f)) with
            {
                IsQuiet = LevelWays.Flat(own.Transform.Position - entry.From) < _gathering.X,
            };
        var door = entry.At;
        _hasEntered |= LevelWays.Flat(own.Transform.Position - site.Center) < LevelWays.Flat(door - site.Center) + 1;
        var spot = Within(new Box(site.Center, site.Size - _siteMargin), rank);
        return spot with { Deed = DeedOf(bomb), Via = _hasEntered ? null : door };
    }

    private static PracticeDeed DeedOf(BombManager bomb) => bomb.Carrier.IsLocalBomber() ? PracticeDeed.Plant : PracticeDeed.Watch;

    private static Vector3? FindLostBomb() =>
        WeaponDropManager.Instance.Drops.FirstOrDefault(drop => drop.WeaponId == WeaponId.Bomb) is { } lost
            ? lost.CachedTransform.Position
            : null;

    /// <summary>After a loss near the site, the attack begins earlier: the defenders know by then where the attackers come from.</summary>
    private bool IsTimeToAttack(Vector3 site) =>
        _hasAttacked |= SecondsPlayed > _attackAfter - SecondsPerLoss * memory.CountLostFriends(site, 2 * SiteRadius);

    /// <summary>Choose the other site after heavy losses.</summary>
    private void ChangeSite(PlayerController own)
    {
        if (_hasChanged || memory.CountLostFriends(_sites[_site].Bounds.Center, SiteRadius) < HeavyLosses)
            return;
        _hasChanged = true;
        if (LevelWays.Flat(own.Transform.Position - _sites[_site].Bounds.Center) < SiteRadius)
            return;
        _site = (_site + 1) % _sites.Length;
        _hasEntered = false;
    }

    /// <summary>Guards the bomb from different sides.</summary>
    private PracticeAim Guard(PlayerController own, BombManager bomb)
    {
        var place = bomb.GetBombPosition();
        if (SecondsLeft(bomb) < SecondsToFlee)
            return Flee(place);
        var spots = ways.PlacesAround(place, 5, 15);
        var rank = PracticeTeam.Rank(own);
        for (var i = 0; i < spots.Length; i++)
        {
            var spot = spots[(_lot + rank * 7 + i) % spots.Length];
            if (LevelWays.IsFree(spot + new Vector3(0, 1.5f, 0), place + new Vector3(0, 0.4f, 0)))
                return new PracticeAim(spot);
        }
        return new PracticeAim(place);
    }

    private PracticeAim Defend(PlayerController own)
    {
        var rank = PracticeTeam.Rank(own);
        var watch = guide.Watches[(rank + _lot) % guide.Watches.Length];
        var site = _hotSite ?? Array.FindIndex(_posts, posts => posts[0].Site == watch);
        for (var other = 0; other < _sites.Length && _hotSite == null; other++)
            if (other != site && IsHot(_sites[other].Bounds.Center))
                _hotSite = other;
        // Sometimes one player leaves to meet the enemies, and comes back.
        if (_hotSite == null && (rank + _lot / 7) % Scouts == 0 && SecondsPlayed < _attackAfter)
            return new PracticeAim(_entries[site][_lot % _entries[site].Length].At, IsQuiet: SecondsPlayed > 12);
        var posts = _posts[site];
        var next = SecondsPlayed > LastChange - rank * ChangesApart ? 1 : 0;
        return new PracticeAim(posts[(rank + _lot / 3 + next) % posts.Length].At);
    }

    /// <summary>Enemies were seen here, or teammates have died here.</summary>
    private bool IsHot(Vector3 site) => memory.CountEnemies(site, SiteRadius) + memory.CountLostFriends(site, SiteRadius) >= HeavyLosses;

    /// <summary>The nearest player defuses, the others keep watch. Nobody goes in alone while there is time.</summary>
    private PracticeAim Retake(PlayerController own, BombManager bomb)
    {
        var place = bomb.GetBombPosition();
        var left = SecondsLeft(bomb);
        var needed = own.Weaponry.Kit is { Parameters: DefuseKitParameters kit } ? kit.DefuseDuration : SecondsToFlee;
        if (bomb.Fuse.IsLocalDefuser())
            return new PracticeAim(place, PracticeDeed.Defuse);
        if (left < needed)
            return Flee(place);
        if (_beganWithBomb && SecondsPlayed < SecondsToGather && FindDoor(own, place) is { } door)
            return new PracticeAim(door, IsHasty: true);
        var away = LevelWays.Flat(own.Transform.Position - place);
        needed += away / RunningSpeed + SecondsToSpare;
        var friends = PracticeTeam
            .Living(own.Team)
            .Count(other => other != own && LevelWays.Flat(other.Transform.Position - place) > RetakeDistance + 4);
        if (!_beganWithBomb && friends > 0 && left > SecondsToWait && away > RetakeDistance - 3 && away < RetakeDistance + 4)
            return new PracticeAim(own.Transform.Position);
        var isHasty = _beganWithBomb && left < needed + SecondsToLurk;
        if (!bomb.Fuse.IsDefuserActive() && PracticeTeam.IsNearest(own, place))
            return new PracticeAim(place, PracticeDeed.Defuse, IsHasty: isHasty, IsUrgent: left < needed || !HasEnemies(own));
        var spots = ways.PlacesAround(place, 3, 9);
        return new PracticeAim(spots.Length > 0 ? spots[(_lot + PracticeTeam.Rank(own) * 5) % spots.Length] : place, IsHasty: isHasty);
    }

    /// <summary>Two of three players use the shortest way, the third another one.</summary>
    private Vector3? FindDoor(PlayerController own, Vector3 bomb)
    {
        _doors ??= [.. ways.FindRoutes(own.Transform.Position, bomb).Select(route => LevelWays.PlaceBeforeEnd(route, GatherDistance))];
        return _doors.Length > 0 ? _doors[(PracticeTeam.Rank(own) % 3 == 2 ? 1 : 0) % _doors.Length] : null;
    }

    /// <summary>The match shows everybody who is still alive.</summary>
    private static bool HasEnemies(PlayerController own) =>
        PlayerManager.Instance.RemotePlayers.Any(other => !other.IsDead && other.Team == own.Team.GetOpposite());

    private static double SecondsLeft(BombManager bomb) =>
        ((DefuseController)GameController.Instance).BombParameters.DetonationDuration - (PhotonNetwork.time - bomb.PlantTimestamp);

    private PracticeAim Flee(Vector3 bomb)
    {
        var far = ways.PlacesAround(bomb, 30, 60);
        return new PracticeAim(far.Length > 0 ? far[_lot % far.Length] : ways.RandomPlace());
    }

    private PracticeAim Within(Box area, int number)
    {
        var places = ways.PlacesIn(area);
        return new PracticeAim(places.Length > 0 ? places[(_lot + number) % places.Length] : area.Center);
    }
}
