using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Chat;
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>
/// Defusal without the way to the site: every round begins with a planted bomb, the one team digs in around it, and the other has to take
/// the site back. Nobody buys; everybody chooses one of two sets of weapons.
/// </summary>
public sealed class EscalationGameController : DefuseController
{
    private const string LoadoutsFolder = "GameModes/Escalation";
    private const float ChoiceDelay = 0.5f;
    private const float WaypointHideDistance = 15;

    private static readonly Log _log = Log.GetLogger(typeof(EscalationGameController));

    /// <summary>Places in the counter-terrorists' team.</summary>
    [Field]
    private int _ctTeamSize;

    /// <summary>Places in the terrorists' team.</summary>
    [Field]
    private int _trTeamSize;

    /// <summary>Seconds in which the one team digs in and the other is held back.</summary>
    [Field]
    private float _bombPlantedTime;

    [Field]
    private Color _makerColor = Color.White;

    private LoadoutDefinition[] _loadouts = [];
    private LoadoutDefinition[]? _offered;
    private MvpBonus? _bonus;
    private LoadoutSelectHud _choice = null!;
    private BombSiteSpawnSelector _spawnPoints = null!;
    private WaypointTrigger _waypoint = null!;
    private EscalationColliders? _colliders;

    public override byte MaxPlayers => (byte)(_trTeamSize + _ctTeamSize);
    public override int TrTeamSize => _trTeamSize;
    public override int CtTeamSize => _ctTeamSize;

    // ---- its states ----

    protected override StateRouter CreateStateRouter() =>
        Ending.Route(
            StateRouter
                .Create(WaitingForPlayers, next: Warmup)
                .Route(Warmup, Starting)
                .Route(Starting, RoundStarting)
                .Route(RoundStarting, BombPlanted)
                .Route(BombPlanted, RoundPlaying)
                .Route(RoundPlaying, RoundEnd)
                .Route(RoundEnd, RouteAfterRoundEnd)
        );

    protected override void RegisterStates(GameStateMachine machine)
    {
        machine.Register(new WaitingPlayersPhase());
        machine.Register(new WarmupState(WarmupTime));
        machine.Register(new StartingGameState(StartingTime));
        machine.Register(new EscalationRoundStartingState(RoundStartingTime, _bombPlantedTime));
        machine.Register(new EscalationSetupState(_bombPlantedTime));
        machine.Register(new EscalationRoundRunningState(DefusedCallLength));
        machine.Register(new EscalationRoundEndState(RoundEndingTime));
        machine.Register(new TeamScoreResultsPhase(StatisticsTime));
        Ending.Register(machine);
    }

    public override bool IsBombPlanted() => true;

    // ---- what it needs ----

    protected override ISpawnPointProvider CreateSpawnPointProvider() => _spawnPoints = new BombSiteSpawnSelector();

    protected override void InitWeapons()
    {
        base.InitWeapons();
        _loadouts = [.. ResourceLoader.LoadAll<LoadoutDefinition>(LoadoutsFolder).Where(loadout => loadout.Enabled)];
    }

    /// <summary>There is nothing to buy, so there need not be a place for it.</summary>
    protected override void InitZones()
    {
        _colliders = Scenes.FindFirst<EscalationColliders>(inactive: true);
        SetCollidersActive(false);
    }

    public void SetCollidersActive(bool active)
    {
        if (_colliders != null)
            _colliders.SceneObject.SetActive(active);
    }

    protected override IEnumerator InitHud()
    {
        yield return base.InitHud();
        yield return LoadoutSelectHud.Load(GameHudContainer.Instance!.Transform);
        _choice = LoadoutSelectHud.Instance!;
        _choice.Initialize();
        _choice.VisibilityChanged += Display.DisableControlsHandler(_choice);
        _choice.VisibilityChanged += OnChoiceVisibilityChanged;
    }

    /// <summary>Nothing of the player's own display looks out from under the cards, and their title says what an alert would.</summary>
    private void OnChoiceVisibilityChanged(bool isVisible)
    {
        PlayerControls.SceneObject.GetOrAdd<CanvasGroup>().Color = isVisible ? Color.Clear : Color.White;
        if (isVisible)
            Display.AlertView.Hide();
    }

    public override void OnBombPlanted(PhotonPlayer? planter, float duration)
    {
        base.OnBombPlanted(planter, duration);
        if (_choice.IsOpened)
            Display.AlertView.Hide();
    }

    protected override void InitHudViews()
    {
        base.InitHudViews();
        _waypoint = WaypointTrigger.Create();
        (_waypoint.Color, _waypoint.TextColor, _waypoint.HideDistance) = (_makerColor, Color.White, WaypointHideDistance);
    }

    // ---- nobody buys or keeps anything ----

    protected override WeaponShop? CreateShop() => null;

    protected override void SetSavedWeapons() => ClearSavedWeapons();

    // ---- a round begins ----

    public override void OnRoundStart()
    {
        PlantedBombDrawer.Hide();
        var site = BombSiteProperty.Get(PhotonNetwork.room!);
        _spawnPoints.CurrentSite = site;
        _waypoint.SetPosition(BombManager.Instance.GetBombSite(site).CachedTransform.Position);
        _waypoint.Symbol = site.ToString();
        SpawnPlayer();
    }

    /// <summary>While they are held back, the clock shows them when they may go, and not the bomb.</summary>
    public override void OnBombBeep()
    {
        if (CurrentState is EscalationSetupState && GetLocalTeam() == Team.Ct)
            PlantedBombDrawer.RestartAnimation();
        else
            base.OnBombBeep();
    }

    public override void SpawnPlayer()
    {
        var available = GetAvailableLoadouts();
        _offered = LoadoutOffer.Draw(available);
        if (_offered.Length == 0)
        {
            _log.Error("No available Loadout");
            return;
        }
        if (_choice.IsOpened)
            _choice.Close();
        var room = PhotonNetwork.room!;
        var wasBest = room.HasWinTeam() && room.GetWinTeam().MvpPlayer is { IsLocal: true };
        _bonus = wasBest ? MvpBonus.For(available.RandomElement()!) : null;
        base.SpawnPlayer();
    }

    /// <summary>Only those who play choose.</summary>
    protected override void OnPlayerSpawned(PlayerController player)
    {
        base.OnPlayerSpawned(player);
        StartRoutine(ShowLoadoutsRoutine(GetTitle()));
    }

    /// <summary>Given weapons say nothing about the player.</summary>
    public override bool CountsForStatistics => false;

    private LoadoutDefinition[] GetAvailableLoadouts()
    {
        var (team, round) = (GetLocalTeam(), PhotonNetwork.room!.GetRound());
        return Array.FindAll(_loadouts, loadout => loadout.IsAvailable(team, round));
    }

    private string GetTitle() =>
        CurrentStateId is RoundStarting or BombPlanted
            ? TextUtils.Format(Texts.Get("Alert/BombHasBeenPlantedWithoutTimer"), BombSiteProperty.Get(PhotonNetwork.room!))
            : Texts.Get("GameState/WarmUp");

    private IEnumerator ShowLoadoutsRoutine(string title)
    {
        yield return new WaitSeconds(ChoiceDelay);
        if (GameChatHud.Instance is { IsOpened: true } chat)
            chat.Close();
        _choice.Show(title, _offered!, _bonus, ApplyLoadout);
    }

    // ---- what the player chooses ----

    private void ApplyLoadout(LoadoutDefinition loadout, MvpBonus? bonus)
    {
        foreach (var grenade in loadout.OtherSlots)
            SetPlayerWeapon(grenade);
        if (bonus is { WeaponId: { } extra })
            SetPlayerWeapon(extra);
        if (loadout.SecondaryWeaponEnabled)
            SetPlayerWeapon(loadout.SecondaryWeapon);
        // The last one comes into his hand.
        SetPlayerWeapon(loadout.PrimaryWeapon);
    }

    /// <summary>The fight begins: whoever has not chosen takes what comes.</summary>
    public void FinishLoadoutChoice()
    {
        if (_offered == null || !_choice.IsOpened)
            return;
        ApplyLoadout(_offered.RandomElement()!, null);
        _choice.Close();
    }
}
