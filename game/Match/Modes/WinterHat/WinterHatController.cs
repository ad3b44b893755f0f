/*
 * Runs the hat mode on top of deathmatch: it spawns the SantaClauseManager, then reads it in
 * OnMatchUpdate to update the sign, the health bar, the announcements and the points. The manager
 * owns the state of the hat; this class keeps only the last carrier it saw and the seconds it has
 * counted. WinterHatMatchState puts the hat into the level, and until then the update does nothing
 * with it.
 */
using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Match.Deathmatch;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Match.WinterHat;

/// <summary>Deathmatch with a hat. Every second that a player wears it is a point for their team.</summary>
public sealed class WinterHatController : DeathmatchController
{
    private const float HideDistance = 4;

    /// <summary>The sound when the player's team takes the hat.</summary>
    [Field]
    private string _takenEvent = "";

    /// <summary>The sound when the enemy takes it.</summary>
    [Field]
    private string _lostEvent = "";

    [Field]
    private SantaClausSoundEvents _santaSoundEvents = new();

    [Field]
    private SantaClausHatDrawer _radarHatDrawer = null!;

    [Field]
    private SantaClausPlayerDrawer _radarPlayerDrawer = null!;

    private WaypointTrigger _sign = null!;
    private SantaClausDamageView _health = null!;

    /// <summary>The last player who wore the hat, or null before it has appeared.</summary>
    private int? _lastCarrier;

    /// <summary>The seconds for which this player has already worn the hat.</summary>
    private int _countedSeconds;

    protected override Type[] GetPlayerComponentTypes() => [.. base.GetPlayerComponentTypes(), typeof(SantaPlayerController)];

    protected override IGameStateHandler CreatePlayState() => new WinterHatMatchState(DeathMatchDuration);

    protected override void RegisterNetworkObjects(Photon.NetworkObjectPool pool)
    {
        base.RegisterNetworkObjects(pool);
        pool.RegisterSingleton<SantaClauseManager>();
    }

    protected override IEnumerator InitNetworkManagers()
    {
        yield return base.InitNetworkManagers();
        // Waited for after the base managers, as later code uses SantaClauseManager.Instance
        // without a check.
        yield return SantaClauseManager.Spawn();
        Display.RadarView.PlayerDrawer = _radarPlayerDrawer;
    }

    protected override void OnRadarManagerReady()
    {
        base.OnRadarManagerReady();
        RadarManager.Instance.AddObjectDrawer(_radarHatDrawer);
    }

    protected override void InitHudViews()
    {
        base.InitHudViews();
        _sign = WaypointTrigger.Create(new Color(0.85f, 0.2f, 0.18f), HideDistance);
        _sign.Text = Texts.Get("WinterHat/Hat");
        _health = GameHud.GetView<SantaClausDamageView>();
    }

    /// <summary>
    /// Left empty so that kills add nothing to the team here; OnMatchUpdate credits the time with
    /// the hat instead.
    /// </summary>
    protected override void AddTeamKill(HitEvent hit) { }

    protected override void OnMatchUpdate()
    {
        base.OnMatchUpdate();
        var hat = SantaClauseManager.Instance;
        if (!hat.IsHatSpawned)
            return;
        ShowSign(hat);
        ShowHealth(hat);
        // The sign and the health come before this check because ShowHealth must also hide the bar
        // outside the match.
        if (CurrentState is not WinterHatMatchState)
            return;
        // This only sends a request. The carrier changes when the manager accepts the call, and
        // the first valid one wins.
        if (PlayerController is { IsDead: false } own && hat.CanTakeHat(own))
            hat.TryTakeHat(own);
        // Null differs from -1 too, so a hat that has just appeared is also announced.
        if (_lastCarrier != hat.CarrierId)
            OnCarrierChanged(hat);
        TeamPoints.AddSeconds(hat.IsSantaInPlay && PhotonPlayer.Find(hat.CarrierId) is { } carrier ? carrier.GetTeam() : Team.None);
        if (hat.HasSanta)
            CountSeconds(hat);
    }

    private void OnCarrierChanged(SantaClauseManager hat)
    {
        // Must be read before _lastCarrier is overwritten. Counting starts at the seconds already
        // elapsed: someone who first sees the hat after 12.7 seconds starts from 12, not from 0.
        var isNew = _lastCarrier == null;
        (_lastCarrier, _countedSeconds) = (hat.CarrierId, SecondsOf(hat));
        // A carrier who can no longer be found is treated like a free hat.
        if (PhotonPlayer.Find(hat.CarrierId) is not { } carrier)
        {
            OnHatFree(isNew);
            return;
        }
        var isOwn = carrier.GetTeam() == GetLocalTeam();
        PlaySoundEvent(isOwn ? _takenEvent : _lostEvent);
        if (carrier.IsLocal)
            Display.AlertView.Show(Texts.Get("WinterHat/YouWearIt"));
        else
            Display.AlertView.Show(
                TextUtils.Format(Texts.Get("WinterHat/Wears"), TextUtils.CleanText(carrier.NickName)),
                Texts.Get(isOwn ? "WinterHat/Protect" : "WinterHat/Stop")
            );
    }

    private void OnHatFree(bool isNew)
    {
        // The other branch covers every later loss of the hat, including a wearer who leaves or
        // changes the team.
        if (isNew)
            PlaySoundEvent(_santaSoundEvents.OnSantaSpawnedEvent);
        else if (Rand.Value < _santaSoundEvents.SantaKillEventProbability)
            PlaySoundEvent(_santaSoundEvents.OnSantaKillEvent);
        Display.AlertView.Show(Texts.Get("WinterHat/IsFree"));
    }

    /// <summary>Counts by the room's clock, so that the frame rate does not matter.</summary>
    private void CountSeconds(SantaClauseManager hat)
    {
        // With 3 seconds counted and 4.2 elapsed, this gives 1, then 0 until the fifth second is
        // full. A long frame can give more than 1.
        var points = SecondsOf(hat) - _countedSeconds;
        // Advances even if no score follows, so seconds in which the wearer is out of play are not
        // paid later.
        _countedSeconds += points;
        // Only the wearer's own client adds the score; otherwise every client would add it again.
        if (points > 0 && hat.IsSantaInPlay && PhotonPlayer.Find(hat.CarrierId) is { IsLocal: true } carrier)
            carrier.AddScore(points);
    }

    private static int SecondsOf(SantaClauseManager hat) => (int)(PhotonNetwork.time - hat.TakenAt);

    private void ShowHealth(SantaClauseManager hat)
    {
        // Outside the match there is no carrier, which hides the bar. The wearer does not see it
        // either.
        var carrier = CurrentState is WinterHatMatchState ? PhotonPlayer.Find(hat.CarrierId) : null;
        _health.SetVisible(carrier is { IsLocal: false });
        // Health counts up to 100 and the bar up to 1, so 45 becomes 0.45.
        _health.SetHealth((carrier?.GetHealth() ?? 0) / 100f);
    }

    /// <summary>Marks the hat for all players except the one who wears it.</summary>
    private void ShowSign(SantaClauseManager hat)
    {
        // A free hat is marked where it lies, and a living wearer 2 units above their position.
        // The sign is hidden from the wearer and while no living wearer is found.
        var carrier = hat.HasSanta ? PlayerManager.Instance.GetPlayerByActorId(hat.CarrierId).IfAlive() : null;
        if (hat.HasSanta && (carrier == null || carrier.IsMine))
        {
            _sign.Hide();
            return;
        }
        _sign.SetPosition(carrier != null ? carrier.Transform.Position + Vector3.UnitY * 2 : hat.HatPosition);
        _sign.Show();
    }
}

/// <summary>The match. The hat appears when it begins.</summary>
public sealed class WinterHatMatchState(double seconds) : TimedMatchRunningPhase(seconds)
{
    public override Hashtable Init()
    {
        // The picker throws if the scene has no spawn zone. SpawnHat ignores repeated calls, so
        // another Init does not move a hat that is already there.
        SantaClauseManager.Instance.SpawnHat(new SantaSpawnZonePicker().GetSpawnPoint());
        return base.Init();
    }
}
