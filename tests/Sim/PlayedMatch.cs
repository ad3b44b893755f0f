/*
 * Plays a whole match with bots and collects statistics about it in a Tally. The static Play sets
 * up the bed and turns failures into faults; the private one joins the clients and steps the bench
 * until there is a winner or the time is up. After each step, Observe compares the state of client
 * 0 with the last one, reacts to changes and then lets the watchers look at every client. Hits
 * arrive separately through OnHitEvent, which relies on the state and round start that Observe
 * keeps.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop.Levels;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>A match of complete clients that are controlled by bots.</summary>
internal sealed class PlayedMatch : IHitEventListener
{
    private const double FrameTime = 1 / 30.0;
    /// <summary>
    /// Seconds after which a match is cut off without a winner. Its score so far is still added to
    /// the results.
    /// </summary>
    private const double LongestMatch = 3000;

    /// <summary>Seconds after the start of a round in which players buy.</summary>
    private const double BuyingSeconds = 8;

    private readonly MatchBed _bed;
    private readonly Tally _tally;
    private readonly PracticeMind[] _minds;
    /// <summary>
    /// By player: whether they were leaving the bomb in the last frame, so that only the beginning
    /// is written to the journal.
    /// </summary>
    private readonly bool[] _areLeaving;
    private readonly Idlers _idlers;
    private readonly Meetings _meetings;
    private readonly Manners _manners;
    private readonly Spawns _spawns;
    /// <summary>
    /// Seconds since all clients have joined, and the value of that clock when the round began.
    /// </summary>
    private double _now,
        _roundStart;
    /// <summary>
    /// The state of client 0 as Observe last saw it. The watchers and OnHitEvent use it for all
    /// clients.
    /// </summary>
    private byte _state;
    /// <summary>
    /// The site that the raiders aim for, and the real one once the bomb is planted. Null until
    /// either is known in a round.
    /// </summary>
    private BombSiteType? _site;
    private bool _hasLoadouts;
    private Diary? _diary;

    private PlayedMatch(MatchBed bed, int players, Tally tally) =>
        (_bed, _tally, _minds, _areLeaving, _idlers, _meetings, _manners, _spawns) = (
            bed,
            tally,
            new PracticeMind[players],
            new bool[players],
            new Idlers(tally, players),
            new Meetings(tally, players),
            new Manners(tally, players),
            new Spawns(tally, players)
        );

    /// <param name="person">The skill of a person who plays with the bots, from 0 to 1, or null for bots only.</param>
    /// <param name="keepDiary">Creates the diary of the first player, or null for none.</param>
    public static void Play(
        string mode,
        string level,
        int players,
        int seed,
        Tally tally,
        float? person = null,
        Func<Client, PracticeMind, Diary>? keepDiary = null
    )
    {
        try
        {
            // Declared inside the try, so that an exception from closing the bed is caught as
            // well. With seed 2, the clients get the seeds 201, 202 and so on.
            using var bed = new MatchBed(players, mode, level, i => new AppOptions { Seed = seed * 100 + i + 1 })
            {
                IsPractice = true,
                People = person == null ? 0 : 1,
            };
            // Client 0 is asked before anybody joins. A level without this mode ends as a fault in
            // the tally, since the catch below also takes this exception.
            if (!bed[0].Do(() => LevelCatalog.GetLevels(mode)).Any(one => one.Name == level))
                throw new ArgumentException($"{level} has no {mode}.");
            bed.Bench.FrameTime = FrameTime;
            new PlayedMatch(bed, players, tally).Play(person, keepDiary);
        }
        catch (Exception failure)
        {
            // A client with errors in its log throws when it is closed. A single bad match must not end a long run.
            tally.AddFault(failure.Message.Split('\n')[0]);
        }
    }

    private void Play(float? person, Func<Client, PracticeMind, Diary>? keepDiary)
    {
        for (var i = 0; i < _minds.Length; i++)
            Join(i);
        // The person is client 0 with a skill of their own; the other clients stay bots.
        if (person != null)
            _bed[0].Do(() => _minds[0].Skill.Own = person);
        _diary = keepDiary?.Invoke(_bed[0], _minds[0]);
        // Listening in one client is enough. With a listener in every client, the same kill would
        // be counted several times.
        _bed[0].Do(() => HitManager.Instance.AddListener(this));
        _bed[0].Do(() => HitManager.Instance.AddListener(_tally.Explosives));
        // The work of joining is subtracted later, so that the average covers only the frames of
        // the match.
        var joined = BusyMs;
        _tally.Ways = _bed[0].Do(() => Scenes.FindFirst<WayPoints>()!.Guide.Points);
        for (; _now < LongestMatch && _state < Winners; _now += FrameTime)
        {
            _bed.Bench.Step();
            if (person != null)
                _bed[0].Do(LendHands);
            Observe();
        }
        // Dividing by _now / FrameTime gives the time per frame, and by the number of minds the
        // time per client. For example, 7200 ms in 60 s, which are 1800 frames, with 4 clients
        // make 1 ms.
        var each = (BusyMs - joined) * FrameTime / _now / _minds.Length;
        Tally.Journal(
            $"match {_now:0} s, {Environment.CpuUsage.TotalTime.TotalSeconds:0} s of the processor so far, {each:0.00} ms for a client's frame"
        );
        if (person != null)
            _tally.People.Add(_bed[0].Do(DescribePerson));
        // Guards come first, then raiders. This has to run before the bed closes, as it reads the
        // room of client 0.
        _tally.Results.Add(_bed[0].Do(() => $"{PhotonNetwork.room!.GetTeamScore(Team.Ct)} : {PhotonNetwork.room!.GetTeamScore(Team.Tr)}"));
    }

    private double BusyMs => _bed.Bench.Clients.Sum(client => client.Busy.TotalMilliseconds);

    /// <summary>The game of a person listens to the keyboard.</summary>
    private void LendHands()
    {
        // Called in every frame, because the controls may not exist yet or may listen to another
        // source. Once the simulator is the source, this does nothing.
        if (PlayerControls.Instance is { SourceType: not InputSource.InputSimulator } controls)
            controls.SetSimulator(_minds[0]);
    }

    private static string DescribePerson()
    {
        var (me, room) = (PhotonNetwork.player, PhotonNetwork.room!);
        // The person's own team comes first, unlike in the results, where the guards do.
        return $"{room.GetTeamScore(me.GetTeam())} : {room.GetTeamScore(me.GetTeam().GetOpposite())}, {me.GetKills()} kills and {me.GetDeaths()} deaths";
    }

    private void Join(int i)
    {
        // Subscribed before joining, so that errors during the loading count as faults too.
        _bed[i].Do(() => EngineLog.Written += NoteError);
        _bed.Join(i);
        // The mind is kept outside its client, because NotePlace reads its aim and LendHands uses
        // it as the simulator.
        _minds[i] = _bed[i]
            .Do(() =>
            {
                var mind = new SceneObject("Mind", typeof(PracticeMind));
                mind.KeepAcrossScenes();
                return mind.GetComponent<PracticeMind>()!;
            });
    }

    private void NoteError(LogLine line)
    {
        if (line.Level == LogLevel.Error)
            _tally.AddFault(line.Text);
    }

    private void Observe()
    {
        var state = _bed.State(0);
        // The round clock starts only when the state comes from RoundStarting. The step from
        // RoundPlaying to BombPlanted leaves it alone, so a round that begins at 40 s with a plant
        // at 75 s is reported as planted after 35 s.
        if (state != _state)
        {
            // A round of Escalation begins with its preparation, when the raiders may already walk.
            if (state is RoundPlaying or BombPlanted && _state == RoundStarting)
                (_roundStart, _hasLoadouts) = (_now, false);
            // Must be set before OnStateChanged, which switches on this field, and before the
            // watchers below, which receive it.
            _state = state;
            _bed[0].Do(OnStateChanged);
        }
        if (state == BombPlanted)
            _bed[0].Do(NoteBomb);
        _bed[0].Do(() => _tally.Explosives.Watch(state, _now));
        // Waits until the players have had 8 s to buy, and notes the loadouts once per round. A
        // round that leaves RoundPlaying earlier gets none.
        if (state == RoundPlaying && !_hasLoadouts && _now - _roundStart > BuyingSeconds)
        {
            _hasLoadouts = true;
            for (var i = 0; i < _minds.Length; i++)
                _bed[i].Do(NoteLoadout);
        }
        _diary?.Watch(_now, state);
        for (var i = 0; i < _minds.Length; i++)
        {
            // The lambdas would share the loop variable; each pass gets a copy of its own.
            var who = i;
            _bed[i].Do(() => _idlers.Watch(who, _state, _now));
            _bed[i].Do(() => _meetings.Watch(who, _state, _now));
            _bed[i].Do(() => _manners.Watch(who, _state, _now));
            _bed[i].Do(() => _spawns.Watch(who, _state, _now));
            _bed[i].Do(() => NotePlace(who));
        }
    }

    private void OnStateChanged()
    {
        switch (_state)
        {
            case RoundStarting:
                _site = null;
                break;
            case RoundPlaying:
                // The grenade manager is new in every round, so the listener has to be added
                // again.
                _tally.Explosives.ListenToGrenades();
                break;
            case BombPlanted:
                Tally.Journal($"planted {_now - _roundStart:0} s, {CountLiving(Team.Ct)} guards, {CountLiving(Team.Tr)} raiders");
                break;
            // A round that ends without a winning team is not added to the tally.
            case RoundEnd when PhotonNetwork.room!.HasWinTeam():
                var win = PhotonNetwork.room!.GetWinTeam();
                _tally.Add(new PlayedRound(win.Team, win.MvpReason, _site, _now - _roundStart));
                break;
        }
    }

    private static int CountLiving(Team team) =>
        PlayerManager.Instance.Players.Count(player => player.Team == team && player is { IsInstantiated: true, IsDead: false });

    private void NoteBomb()
    {
        // Overrides the site that NotePlace derived from the raiders' plans, which may differ from
        // where the bomb lies.
        if (BombManager.Instance is var bomb && bomb.IsPlanted())
            _site = FindSite(bomb.GetBombPosition());
    }

    /// <summary>
    /// Takes the site whose centre is nearest, however far away it is, and null if the level has no
    /// sites.
    /// </summary>
    private static BombSiteType? FindSite(Vector3 place) =>
        BombManager.Instance.BombSites.MinBy(site => Vector3.Distance(site.Bounds.Center, place))?.Type;

    /// <summary>Records where the Raiders go.</summary>
    private void NotePlace(int who)
    {
        if (_state is not (Playing or RoundPlaying or BombPlanted) || PlayerManager.Instance.LocalPlayer is not { IsDead: false } player)
            return;
        _tally.Pass(player.Transform.Position);
        // Leaving shows as an urgent aim to watch a place. The check for the bomb manager keeps
        // modes without a bomb out.
        var isLeaving = BombManager.IsNetworkReady && _minds[who].Aim is { IsUrgent: true, Deed: PracticeDeed.Watch };
        if (isLeaving && !_areLeaving[who])
            Tally.Journal(
                $"leaves the bomb {_now - _roundStart:0} s {player.Team} {player.Weaponry.GetBestWeapon().WeaponId}, {player.Transform.Position:0} to {_minds[who].Aim?.Place:0}"
            );
        _areLeaving[who] = isLeaving;
        // A raider's plan that leads over an intermediate place is taken as an attack. Later
        // raiders and frames replace the site, so the last such plan counts.
        if (_state == RoundPlaying && player.Team == Team.Tr && _minds[who].Aim is { Via: not null } attack)
            _site = FindSite(attack.Place);
    }

    private void NoteLoadout()
    {
        if (PlayerManager.Instance.LocalPlayer is not { IsInstantiated: true, IsDead: false } player)
            return;
        var weapons = player.Weaponry.GetWeapons();
        // Grenades are counted before the search for a gun, so those of a player without a gun are
        // included.
        foreach (var grenade in weapons.Where(weapon => weapon.WeaponId.IsGrenade()))
            _tally.Explosives.Carry(grenade.WeaponId, player.Team);
        // The most expensive gun stands for the loadout. A player without any gun adds no loadout.
        if (weapons.Where(weapon => weapon.WeaponId.IsGun()).MaxBy(gun => gun.Parameters.Cost) is not { } best)
            return;
        // Sums up everything the player carries, not just the gun: 2700 for a gun, 500 for a
        // pistol and 300 for a grenade make 3500.
        var value = weapons.Sum(weapon => weapon.Parameters.Cost);
        _tally.Add(new Loadout(player.Team, PhotonNetwork.room!.GetRound(), best.WeaponId, value, PhotonNetwork.player.GetMoney()));
    }

    public void OnHitEvent(HitEvent hit)
    {
        // Only hits that leave the victim dead count as kills, and only while the match is being
        // played.
        if (!hit.Victim.IsDead() || _state is not (Playing or RoundPlaying or BombPlanted))
            return;
        var shooter = PlayerManager.Instance.GetPlayerByActorId(hit.Shooter.actorID);
        var victim = PlayerManager.Instance.GetPlayerByActorId(hit.Victim.actorID);
        // Without a known shooter or victim, the distance stays null, but the kill still counts.
        float? metres = shooter == null || victim == null ? null : Vector3.Distance(shooter.Transform.Position, victim.Transform.Position);
        _tally.Add(new Kill(hit.Weapon.Id, metres));
        Tally.Journal(
            $"kill {_now - _roundStart:0} s {hit.Shooter.GetTeam()} {hit.Weapon.Id} {metres:0} m, {shooter?.Transform.Position:0} to {victim?.Transform.Position:0}"
        );
    }

    public void OnSuicideEvent(PhotonPlayer player) { }
}
