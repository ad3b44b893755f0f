using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Deathmatch;

/// <summary>Everybody for himself: points are only one's own, one comes into the level anywhere, and with whatever weapon one gets.</summary>
public sealed class ArcadeGameController : DeathmatchController
{
    /// <summary>Points for a kill.</summary>
    [Field]
    private int _killScore = 10;

    /// <summary>Points for an assist.</summary>
    [Field]
    private int _assistScore = 3;

    protected override ISpawnPointProvider CreateSpawnPointProvider() => new RandomSpawnProvider();

    protected override IGameStateHandler CreateWinnersState(double seconds) => new PersonalWinnersState(seconds);

    /// <summary>Random weapons say nothing about the player.</summary>
    public override bool CountsForStatistics => false;

    // ---- points ----

    protected override void AddKillScore(HitEvent hit) => GetLocalPlayer().AddScore(_killScore);

    protected override void AddAssistScore() => GetLocalPlayer().AddScore(_assistScore);

    protected override void AddTeamKill(HitEvent hit) { }

    protected override void ShowScores()
    {
        Display.PersonalGameStatsView.Show();
        Display.StatisticsView.SetCtScore(0);
        Display.StatisticsView.SetTrScore(0);
    }

    protected override void OnTeamScoreChanged(Team team) { }

    // ---- weapons ----

    protected override void InitHudViews()
    {
        base.InitHudViews();
        WeaponBuyHud.Instance!.ShowRandomWeaponToggle();
    }

    /// <summary>Every life brings others, if the player wants it so.</summary>
    private bool DrawsAnew => WeaponBuyHud.Instance!.IsRandomWeaponEnabled;

    protected override WeaponId GetPistolWeaponId() => DrawsAnew ? DrawPistol() : ChosenPistol ??= DrawPistol();

    protected override WeaponId GetPrimaryWeaponId() => DrawsAnew ? DrawPrimary() : base.GetPrimaryWeaponId();

    private static WeaponId DrawPistol() => WeaponManager.Instance.GetRandomGunId(GunType.Pistol);
}
