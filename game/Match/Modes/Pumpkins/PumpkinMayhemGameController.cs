/*
 * Runs a team mode in which points come from gates and not from kills. DroppedPumpkinController
 * detects a hit and calls ReportGateHit, and the thrower's client asks PumpkinScoreManager to send
 * the score to all clients. Each client that accepts it comes back through Scored to OnGateScored,
 * which adds the points and starts the effects. OnMatchUpdate then animates the gates and hands
 * out the next pumpkin.
 */
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Match.Deathmatch;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Pumpkins;

/// <summary>
/// Two teams throw pumpkins through each other's gates. A pumpkin explodes like the grenade that it is, but only gates score.
/// </summary>
public sealed class PumpkinMayhemGameController : DeathmatchController
{
    private const float SignHideDistance = 12;
    private static readonly Color _signColor = new(0.91f, 0.45f, 0.18f);

    /// <summary>The sound when the player's team scores.</summary>
    [Field]
    private string _scoreSoundEvent = "";

    /// <summary>The opacity of a gate's plane, from normal (0) to the moment of a score (1).</summary>
    [Field]
    private Curve _scorePlaneOpacity = Curve.One;

    /// <summary>How long a gate takes to light up, in seconds.</summary>
    [Field]
    private float _scoreUpTime = 0.2f;

    /// <summary>How long its light takes to go out, in seconds.</summary>
    [Field]
    private float _scoreDownTime = 1;

    /// <summary>The time between a throw and the next pumpkin, in seconds.</summary>
    [Field]
    private float _pumpkinPause = 1.5f;

    private HalloweenGate[] _gates = [];
    /// <summary>
    /// Has the length and order of _gates: _signs[i] marks _gates[i], and ShowGates relies on it.
    /// </summary>
    private WaypointTrigger[] _signs = [];
    /// <summary>
    /// The earliest time for the next pumpkin, on the clock of Time.Now.
    /// </summary>
    private float _nextPumpkin;

    protected override WeaponId[] GetWeaponIds() => [WeaponId.Knife, WeaponId.GrenadeHE];

    protected override Type[] GetPlayerComponentTypes() => [.. base.GetPlayerComponentTypes(), typeof(PumpkinPlayerController)];

    protected override void InitWeapons()
    {
        WeaponResources.SetLook(WeaponId.GrenadeHE, "Pumpkin");
        base.InitWeapons();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The look is kept in WeaponResources and not in this match, so without the reset it could
        // carry over to grenades in another mode.
        WeaponResources.SetLook(WeaponId.GrenadeHE, null);
    }

    protected override void InitManagers()
    {
        // PumpkinPlayerController takes its pumpkin from this manager's pool as soon as a player
        // is instantiated, so the pool must exist by then.
        PumpkinManager.EnsureCreated();
        base.InitManagers();
    }

    protected override RagdollSettings GetRagdollSettings() => new() { Lifetime = 5, ReleaseLocalKills = false };

    protected override void OnManagersInitialized()
    {
        base.OnManagersInitialized();
        LoadSoundEvent(_scoreSoundEvent);
    }

    protected override void RegisterNetworkObjects(Photon.NetworkObjectPool pool)
    {
        base.RegisterNetworkObjects(pool);
        pool.RegisterSingleton<PumpkinScoreManager>();
    }

    protected override IEnumerator InitNetworkManagers()
    {
        yield return base.InitNetworkManagers();
        yield return PumpkinScoreManager.Spawn();
        // Set as soon as the manager has spawned. While Scored is null, an accepted score would
        // use up its throw but add no points here.
        PumpkinScoreManager.Instance.Scored = OnGateScored;
    }

    protected override void OnGrenadeManagerReady()
    {
        base.OnGrenadeManagerReady();
        GrenadeManager.Instance.AddGrenadeComponent(typeof(DroppedPumpkinController));
    }

    public override void OnGameInit()
    {
        _gates = Scenes.FindAll<HalloweenGate>(inactive: true);
        // Each gate needs its plane before its first Flash, because Animate then writes to the
        // plane's colour without a null check.
        foreach (var gate in _gates)
            gate.CreatePlane(_scorePlaneOpacity.Evaluate(0));
        _signs = Array.ConvertAll(_gates, CreateSign);
        ShowGates();
        base.OnGameInit();
    }

    public override void OnGameStateChanged(IGameStateHandler state)
    {
        base.OnGameStateChanged(state);
        // State ids are compared by order, so this lets through Winners and each state with a
        // higher id.
        if (state.Id < MatchStates.Winners)
            return;
        foreach (var sign in _signs)
            sign.Hide();
    }

    protected override void OnTeamJoined()
    {
        base.OnTeamJoined();
        ShowGates();
    }

    protected override void OnTeamChanged()
    {
        base.OnTeamChanged();
        ShowGates();
    }

    protected override void OnPlayerTeamChanged(PhotonPlayer player)
    {
        base.OnPlayerTeamChanged(player);
        if (player.IsLocal)
            ShowGates();
    }

    /// <summary>Shows only the gates in which the player can score.</summary>
    private void ShowGates()
    {
        for (var i = 0; i < _gates.Length; i++)
        {
            // A player in Ct sees the Tr gates with their signs and no Ct gates. Before joining,
            // the local team is Team.None, so the gates of both teams are visible but have no
            // signs. Until OnGameInit has filled the arrays, the loop does nothing.
            var isEnemy = _gates[i].Team != GetLocalTeam();
            _gates[i].SceneObject.SetActive(isEnemy);
            _signs[i].SceneObject.SetActive(isEnemy && GetLocalTeam() != Team.None);
        }
    }

    private static WaypointTrigger CreateSign(HalloweenGate gate)
    {
        var sign = WaypointTrigger.Create(_signColor, SignHideDistance, gate.Points.ToString());
        sign.Text = Texts.Get("PumpkinMayhem/Gate");
        sign.SetPosition(gate.Transform.Position);
        return sign;
    }

    /// <summary>Reports a score. All clients see it, but only the thrower's client reports it.</summary>
    public void ReportGateHit(int throwerId, Team team, HalloweenGate gate)
    {
        // ScoreViaServer compares the teams again when the call arrives, and also checks the
        // sender's team and that the throw has not been used.
        if (gate.Team != team && throwerId == GetLocalPlayer().actorID)
            PumpkinScoreManager.Instance.RequestScore(team, gate);
    }

    private void OnGateScored(PhotonPlayer? player, Team team, int points, HalloweenGate gate)
    {
        // Runs on each client that accepts the score, so the team's points go up everywhere, while
        // the personal score below is added only by the thrower's own client.
        TeamPoints.Add(team, points);
        if (team == GetLocalTeam())
            PlaySoundEvent(_scoreSoundEvent);
        if (player is { IsLocal: true })
        {
            player.AddScore(points);
            GameHud.GetView<LevelUpIndicator>().ShowScoreUp(points);
        }
        if (player != null)
            Display.AlertView.Show(
                TextUtils.Format(Texts.Get("PumpkinMayhem/Scored"), TextUtils.CleanText(player.NickName)),
                TextUtils.Format(Texts.Get(team == Team.Ct ? "PumpkinMayhem/GuardsScore" : "PumpkinMayhem/RaidersScore"), points)
            );
        // Only sets the direction of the light. The change itself happens in Animate, called from
        // OnMatchUpdate: with the default times, 0.2 seconds up and 1 second down.
        gate.Flash();
    }

    protected override void OnMatchUpdate()
    {
        base.OnMatchUpdate();
        foreach (var gate in _gates)
            gate.Animate(_scorePlaneOpacity, _scoreUpTime, _scoreDownTime);
        GivePumpkin();
    }

    /// <summary>Gives the player the next pumpkin.</summary>
    private void GivePumpkin()
    {
        // The time moves ahead in each update while the player is missing, dead or still has a
        // pumpkin, so the pause starts with the throw. With a pause of 1.5, a pumpkin last held at
        // 20.0 is replaced from 21.5 on.
        if (PlayerController == null || PlayerController.IsDead || PlayerController.Weaponry.HasWeapon(WeaponId.GrenadeHE))
            _nextPumpkin = Time.Now + _pumpkinPause;
        else if (Time.Now >= _nextPumpkin)
            SetPlayerWeapon(WeaponId.GrenadeHE);
    }

    protected override void GiveDefaultWeapon() => SetPlayerWeapon(WeaponId.Knife);

    protected override void GivePistol() { }

    /// <summary>
    /// The pumpkin takes the place of the primary weapon, so it comes at once here, without the
    /// pause in GivePumpkin.
    /// </summary>
    protected override void GivePrimary() => SetPlayerWeapon(WeaponId.GrenadeHE);

    protected override WeaponShop? CreateShop() => null;

    /// <summary>
    /// Empty, like AddTeamKill, so that a kill by an exploding pumpkin adds nothing to the score.
    /// </summary>
    protected override void AddKillScore(HitEvent hit) { }

    protected override void AddTeamKill(HitEvent hit) { }
}
