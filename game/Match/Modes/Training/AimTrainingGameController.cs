using Korvanth.Vashmere.Game.Radar;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Match.Training;

/// <summary>The aim range. The player is alone, can take any weapon at any time, and can stay as long as they like.</summary>
public sealed class AimTrainingGameController : GameController
{
    private const float RespawnSeconds = 1;

    /// <summary>The player starts with a gun, because the panels react to shots.</summary>
    [Field]
    private WeaponId _firstWeapon = WeaponId.USP;

    private bool _isWelcomed;

    /// <summary>The range, or null while the match is loading.</summary>
    public AimTrainingMainController? MainController { get; private set; }

    protected override StateRouter CreateStateRouter() => StateRouter.Create(Playing, next: Terminal);

    protected override void RegisterStates(GameStateMachine machine) => machine.Register(new AimTrainingGameState());

    protected override void InitManagers()
    {
        base.InitManagers();
        WeaponManager.Instance.infiniteMagazine = true;
    }

    protected override IEnumerator InitNetworkManagers()
    {
        MainController = Scenes.FindFirst<AimTrainingMainController>();
        return base.InitNetworkManagers();
    }

    protected override void InitHudViews()
    {
        base.InitHudViews();
        GameButtons.GetView<StatisticsButton>().Hide();
        GameButtons.GetView<RadarButton>().Hide();
        WeaponBuyHud.Instance!.SetTimeLeftVisible(false);
    }

    public override void OnGameInit()
    {
        GetLocalPlayer().SetTeam(Team.Ct);
        PlaceOverviewCamera();
        SpawnPlayer();
    }

    public override bool CanChangeTeam => false;

    protected override bool CanSpawnPlayer => true;

    protected override ISpawnPointProvider CreateSpawnPointProvider() => new PlaceBeforeBoard(base.CreateSpawnPointProvider());

    protected override void PlaceOverviewCamera()
    {
        base.PlaceOverviewCamera();
        MainCamera.Transform.Rotation = Spawner.GetSpawnPoint().Rotation;
    }

    protected override void OnPlayerSpawned(PlayerController player)
    {
        base.OnPlayerSpawned(player);
        SetPlayerWeapon(_firstWeapon);
        Shop!.StartWeaponBuyTime(PhotonNetwork.time, float.PositiveInfinity);
        if (_isWelcomed)
            return;
        _isWelcomed = true;
        StartRoutine(Welcome());
    }

    private IEnumerator Welcome()
    {
        // On the first start, the list of controls covers the notice.
        while (Dialogs.AreOpen)
            yield return null;
        Display.AlertView.Show(TextUtils.Format(Texts.Get("Training/Welcome"), Keys.NameOf(GameKey.Buy)));
    }

    protected override IEnumerator CreateDeathRoutine(HitEvent hit, int takenDamage, int givenDamage) => Respawn(RespawnSeconds);

    protected override IEnumerator CreateSuicideRoutine() => Respawn(RespawnSeconds);

    protected override WeaponShop CreateShop() => new(this) { SellsToBothTeams = true };

    public override bool IsWeaponDropSupported => false;

    /// <summary>No, because dummies are not opponents.</summary>
    public override bool CountsForStatistics => false;
}

/// <summary>Turns players so that they see both the lane and the board beside it.</summary>
internal sealed class PlaceBeforeBoard(ISpawnPointProvider places) : ISpawnPointProvider
{
    /// <summary>How far to turn from the lane to the board, as a fraction of the angle between them.</summary>
    private const float Turn = 0.6f;

    public SpawnPoint GetSpawnPoint(Team team)
    {
        var place = places.GetSpawnPoint(team);
        var way = Scenes.FindFirst<AimTrainingInteractableScreen>()!.Transform.Position - place.Position;
        return place with { Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(way.X, way.Z) * Turn) };
    }
}

/// <summary>The only state of the aim range. It lasts until the player leaves.</summary>
public sealed class AimTrainingGameState : GameStateHandler
{
    public override byte Id => Playing;

    public override void Bind(GameController match) { }

    public override bool IsFinished() => false;
}
