using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Practice;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>A match of complete clients, each played by a practice player.</summary>
internal sealed class PlayedMatch : IHitEventListener
{
    private const double FrameTime = 1 / 30.0;
    private const double LongestMatch = 3000;

    /// <summary>Seconds of a round after which everybody has bought.</summary>
    private const double BuyingSeconds = 8;

    private readonly MatchBed _bed;
    private readonly Tally _tally;
    private readonly PracticeMind[] _minds;
    private readonly Idlers _idlers;
    private double _now,
        _roundStart;
    private byte _state;
    private BombSiteType? _site;
    private bool _hasLoadouts;

    private PlayedMatch(MatchBed bed, int players, Tally tally) =>
        (_bed, _tally, _minds, _idlers) = (bed, tally, new PracticeMind[players], new Idlers(tally, players));

    public static void Play(string mode, string level, int players, int seed, Tally tally)
    {
        try
        {
            using var bed = new MatchBed(players, mode, level, i => new AppOptions { Seed = seed * 100 + i + 1 }) { IsPractice = true };
            bed.Bench.FrameTime = FrameTime;
            new PlayedMatch(bed, players, tally).Play();
        }
        catch (Exception failure)
        {
            // A client that has logged an error fails when it closes. One bad match must not end a long run.
            tally.AddFault(failure.Message.Split('\n')[0]);
        }
    }

    private void Play()
    {
        for (var i = 0; i < _minds.Length; i++)
            Join(i);
        _bed[0].Do(() => HitManager.Instance.AddListener(this));
        for (; _now < LongestMatch && _state < Winners; _now += FrameTime)
        {
            _bed.Bench.Step();
            Observe();
        }
        _tally.Results.Add(_bed[0].Do(() => $"{PhotonNetwork.room!.GetTeamScore(Team.Ct)} : {PhotonNetwork.room!.GetTeamScore(Team.Tr)}"));
    }

    private void Join(int i)
    {
        _bed[i].Do(() => EngineLog.Written += NoteError);
        _bed.Join(i);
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
        if (state != _state)
        {
            _state = state;
            _bed[0].Do(OnStateChanged);
        }
        if (state == RoundPlaying && !_hasLoadouts && _now - _roundStart > BuyingSeconds)
        {
            _hasLoadouts = true;
            for (var i = 0; i < _minds.Length; i++)
                _bed[i].Do(NoteLoadout);
        }
        for (var i = 0; i < _minds.Length; i++)
        {
            var who = i;
            _bed[i].Do(() => _idlers.Watch(who, _state, _now));
        }
    }

    private void OnStateChanged()
    {
        switch (_state)
        {
            case RoundPlaying:
                (_roundStart, _site, _hasLoadouts) = (_now, null, false);
                break;
            case BombPlanted:
                var bomb = BombManager.Instance.GetBombPosition();
                _site = Scenes.FindAll<BombSite>().MinBy(site => Vector3.Distance(site.Bounds.Center, bomb))?.Type;
                break;
            case RoundEnd when PhotonNetwork.room!.HasWinTeam():
                var win = PhotonNetwork.room!.GetWinTeam();
                _tally.Rounds.Add(new PlayedRound(win.Team, win.MvpReason, _site, _now - _roundStart));
                break;
        }
    }

    private void NoteLoadout()
    {
        if (PlayerManager.Instance.LocalPlayer is not { IsInstantiated: true, IsDead: false } player)
            return;
        var guns = player.Weaponry.GetWeapons().Where(weapon => weapon.WeaponId.IsGun());
        if (guns.MaxBy(gun => gun.Parameters.Cost) is { } best)
            _tally.Loadouts.Add(new Loadout(player.Team, PhotonNetwork.room!.GetRound(), best.WeaponId, PhotonNetwork.player.GetMoney()));
    }

    public void OnHitEvent(HitEvent hit)
    {
        if (!hit.Victim.IsDead() || _state is not (Playing or RoundPlaying or BombPlanted))
            return;
        var shooter = PlayerManager.Instance.GetPlayerByActorId(hit.Shooter.actorID);
        var victim = PlayerManager.Instance.GetPlayerByActorId(hit.Victim.actorID);
        float? metres = shooter == null || victim == null ? null : Vector3.Distance(shooter.Transform.Position, victim.Transform.Position);
        _tally.Kills.Add(new Kill(hit.Weapon.Id, metres));
    }

    public void OnSuicideEvent(PhotonPlayer player) { }
}
