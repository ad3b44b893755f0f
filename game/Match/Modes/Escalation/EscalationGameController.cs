using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.UI.Chat;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Match.Defuse;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match.Escalation;

/// <summary>
/// A mode in which every round begins with a planted bomb. The raiders prepare to defend it, and the guards have to take
/// the site back. Instead of buying, players choose one of two sets of weapons.
/// </summary>
public sealed class EscalationGameController : DefuseController
{
    private const string LoadoutsFolder = "GameModes/Escalation";
    private const float ChoiceDelay = 0.5f;
    private const float WaypointHideDistance = 15;

    private static readonly Log _log = Log.GetLogger(nameof(EscalationGameController));

    /// <summary>The size of the guards' team.</summary>
    [Field]
    private int _ctTeamSize;

    /// <summary>The size of the raiders' team.</summary>
    [Field]
    private int _trTeamSize;

    /// <summary>The length of the preparation in seconds. Meanwhile the guards are held back.</summary>
    [Field]
    private float _bombPlantedTime;

    [Field]
    private Color _makerColor = Color.White;

    private LoadoutDefinition[] _loadouts = [];
    private LoadoutDefinition[]? _offered;
    private MvpBonus? _bonus;
    private LoadoutSelectHud _choice = null!;
    private Routine? _choosing;
    private BombSiteSpawnSelector _spawnPoints = null!;
    private WaypointTrigger _waypoint = null!;
    private EscalationColliders? _colliders;

    public override byte MaxPlayers => (byte)(_trTeamSize + _ctTeamSize);
    public override int TrTeamSize => _trTeamSize;
    public override int CtTeamSize => _ctTeamSize;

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

    protected override byte FirstOfFight => BombPlanted;

    /// <summary>The match plants the bomb.</summary>
    protected override bool CanPlant(PhotonPlayer? planter, double time) => planter == null;

    protected override ISpawnPointProvider CreateSpawnPointProvider() => _spawnPoints = new BombSiteSpawnSelector();

    protected override void InitWeapons()
    {
        base.InitWeapons();
        _loadouts = [.. ResourceLoader.LoadAll<LoadoutDefinition>(LoadoutsFolder).Where(loadout => loadout.Enabled)];
    }

    /// <summary>Skips the buy zones, because there is nothing to buy.</summary>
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

    /// <summary>Hides the player's display and alerts while the cards are open.</summary>
    private void OnChoiceVisibilityChanged(bool isVisible)
    {
        HideWhatIsCovered();
        if (isVisible)
            Display.AlertView.Hide();
    }

    /// <summary>The scoreboard replaces the cards, and both replace the player's display.</summary>
    private void HideWhatIsCovered()
    {
        var isBoardOpen = Display.StatisticsView.IsVisible;
        _choice.SceneObject.GetOrAdd<CanvasGroup>().Color = isBoardOpen ? Color.Clear : Color.White;
        PlayerControls.SceneObject.GetOrAdd<CanvasGroup>().Color = isBoardOpen || _choice.IsOpened ? Color.Clear : Color.White;
    }

    public override void OnBombPlanted(PhotonPlayer? planter, float duration)
    {
        base.OnBombPlanted(planter, duration);
        if (_choice.IsOpened)
            Display.AlertView.Hide();
    }

    public override string GetTask() =>
        GetLocalTeam() switch
        {
            Team.Ct => TextUtils.Format(Texts.Get("Escalation/GuardsTask"), BombSiteProperty.Get(PhotonNetwork.room!)),
            Team.Tr => TextUtils.Format(Texts.Get("Escalation/RaidersTask"), BombSiteProperty.Get(PhotonNetwork.room!)),
            _ => "",
        };

    /// <summary>Reminds the players of the bomb when the fight begins.</summary>
    public void ShowBombTask() => Display.AlertView.Show(GetBombPlace(), GetBombTask());

    protected override void InitHudViews()
    {
        base.InitHudViews();
        Display.StatisticsView.VisibilityChanged += _ => HideWhatIsCovered();
        // Only one site matters, and it has its own sign.
        foreach (var sign in Scenes.FindAll<ObjectMarkerTrigger>())
            sign.SetVisibilityConditionAction(() => false);
        _waypoint = WaypointTrigger.Create(_makerColor, WaypointHideDistance, symbol: "");
    }

    protected override WeaponShop? CreateShop() => null;

    protected override void SetSavedWeapons() => ClearSavedWeapons();

    public override void OnRoundStart()
    {
        PlantedBombDrawer.Hide();
        var site = BombSiteProperty.Get(PhotonNetwork.room!);
        _spawnPoints.CurrentSite = site;
        _waypoint.SetPosition(BombManager.Instance.GetBombSite(site).CachedTransform.Position);
        _waypoint.Symbol = site.ToString();
        SpawnForRound();
    }

    /// <summary>Does not show the bomb on the clock during the preparation, because the clock shows the remaining time.</summary>
    public override void OnBombBeep()
    {
        if (CurrentState is EscalationSetupState && GetLocalTeam() == Team.Ct)
            PlantedBombDrawer.RestartAnimation();
        else
            base.OnBombBeep();
    }

    public override void SpawnPlayer()
    {
        if (GetLocalTeam() is not (Team.Ct or Team.Tr))
            return;
        var available = GetAvailableLoadouts();
        _offered = LoadoutOffer.Draw(available);
        if (_offered.Length == 0)
        {
            _log.Error("No available Loadout");
            return;
        }
        var room = PhotonNetwork.room!;
        var wasBest = room.HasWinTeam() && room.GetWinTeam().MvpPlayer is { IsLocal: true };
        _bonus = wasBest ? MvpBonus.For(available.RandomElement()!) : null;
        base.SpawnPlayer();
    }

    /// <summary>Lets the player choose their weapons.</summary>
    protected override void OnPlayerSpawned(PlayerController player)
    {
        base.OnPlayerSpawned(player);
        _choosing = StartRoutine(ShowLoadoutsRoutine(GetTitle()));
    }

    /// <summary>Nobody chooses weapons who is dead or only watches.</summary>
    protected override void OnPlayerDestroyed()
    {
        base.OnPlayerDestroyed();
        StopRoutine(_choosing);
        _choice.IfAlive()?.Close();
    }

    /// <summary>No, because players cannot choose their weapons freely.</summary>
    public override bool CountsForStatistics => false;

    private LoadoutDefinition[] GetAvailableLoadouts()
    {
        var (team, round) = (GetLocalTeam(), PhotonNetwork.room!.GetRound());
        return Array.FindAll(_loadouts, loadout => loadout.IsAvailable(team, round));
    }

    private string GetTitle() => CurrentStateId is RoundStarting or BombPlanted ? GetBombPlace() : Texts.Get("GameState/WarmUp");

    private static string GetBombPlace() =>
        TextUtils.Format(Texts.Get("Alert/BombHasBeenPlantedWithoutTimer"), BombSiteProperty.Get(PhotonNetwork.room!));

    private IEnumerator ShowLoadoutsRoutine(string title)
    {
        yield return new WaitSeconds(ChoiceDelay);
        // A player who returns after a lost connection can hear of their new life and of the fight at once.
        if (CurrentStateId == RoundPlaying)
        {
            GiveRandomLoadout();
            yield break;
        }
        if (GameChatHud.Instance is { IsOpened: true } chat)
            chat.Close();
        _choice.Show(title, _offered!, _bonus, ApplyLoadout);
    }

    private void ApplyLoadout(LoadoutDefinition loadout, MvpBonus? bonus)
    {
        foreach (var grenade in loadout.OtherSlots)
            SetPlayerWeapon(grenade);
        if (bonus is { WeaponId: { } extra })
            SetPlayerWeapon(extra);
        if (loadout.SecondaryWeaponEnabled)
            SetPlayerWeapon(loadout.SecondaryWeapon);
        // Add this one last, so that the player holds it.
        SetPlayerWeapon(loadout.PrimaryWeapon);
    }

    /// <summary>Ends the choice. Players who have not chosen get a random set.</summary>
    public void FinishLoadoutChoice()
    {
        if (!_choice.IsOpened)
            return;
        GiveRandomLoadout();
        _choice.Close();
    }

    private void GiveRandomLoadout() => ApplyLoadout(_offered!.RandomElement()!, null);
}
