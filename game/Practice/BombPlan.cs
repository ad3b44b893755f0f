using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// The plan for rounds with a bomb. Raiders gather in front of a site, attack it together through different entrances, and plant. Guards
/// hold both sites and help where the fight is. After the plant, <see cref="PlantedBombPlan"/> goes on.
/// </summary>
internal sealed class BombPlan(LevelWays ways, Guide guide, PracticeSettings settings, PracticeMemory memory)
{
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

    /// <summary>Seconds before the attack when raiders throw smoke into the entrance.</summary>
    private const float SecondsForSmoke = 7;

    /// <summary>Guards throw smoke into an entrance if they know of this many raiders within this distance, in metres.</summary>
    private const int Crowd = 2;
    private const float DoorRadius = 12;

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

    /// <summary>Null until the bomb is planted.</summary>
    private PlantedBombPlan? _planted;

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
            return (_planted ??= new PlantedBombPlan(ways, settings, memory, _lot)).Find(
                own,
                bomb,
                _beganWithBomb ? settings.GatherSeconds - SecondsPlayed : null
            );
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
            (_hasAttacked, _hasEntered, _hasChanged, _hotSite, _startedAt, _planted) = (false, false, false, null, 0, null);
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
        var door = entry.At;
        var wait = SecondsToAttack(site.Center);
        _hasAttacked |= wait < 0;
        if (!_hasAttacked)
            return Within(new Box(entry.From, _gathering), rank + (int)(SecondsPlayed / SecondsPerPlace + rank * 0.4f)) with
            {
                IsQuiet = LevelWays.Flat(own.Transform.Position - entry.From) < _gathering.X,
                Screen = wait < SecondsForSmoke ? door : null,
            };
        _hasEntered |= LevelWays.Flat(own.Transform.Position - site.Center) < LevelWays.Flat(door - site.Center) + 1;
        var spot = Within(new Box(site.Center, site.Size - _siteMargin), rank);
        Vector3? way = _hasEntered ? null : door;
        return spot with { Deed = DeedOf(bomb), Via = way, Screen = way };
    }

    private static PracticeDeed DeedOf(BombManager bomb) => bomb.Carrier.IsLocalBomber() ? PracticeDeed.Plant : PracticeDeed.Watch;

    private static Vector3? FindLostBomb() =>
        WeaponDropManager.Instance.Drops.FirstOrDefault(drop => drop.WeaponId == WeaponId.Bomb) is { } lost
            ? lost.CachedTransform.Position
            : null;

    /// <summary>After a loss near the site, the attack begins earlier: the defenders know by then where the attackers come from.</summary>
    private float SecondsToAttack(Vector3 site) =>
        _attackAfter - SecondsPerLoss * memory.CountLostFriends(site, 2 * SiteRadius) - SecondsPlayed;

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
        var door = Array.Find(_entries[site], entry => memory.CountEnemies(entry.At, DoorRadius) >= Crowd);
        var next = SecondsPlayed > LastChange - rank * ChangesApart ? 1 : 0;
        return new PracticeAim(posts[(rank + _lot / 3 + next) % posts.Length].At, Screen: door?.At);
    }

    /// <summary>Enemies were seen here, or teammates have died here.</summary>
    private bool IsHot(Vector3 site) => memory.CountEnemies(site, SiteRadius) + memory.CountLostFriends(site, SiteRadius) >= HeavyLosses;

    private PracticeAim Within(Box area, int number)
    {
        var places = ways.PlacesIn(area);
        return new PracticeAim(places.Length > 0 ? places[(_lot + number) % places.Length] : area.Center);
    }
}
