using Korvanth.Vashmere.Game.UI.Weaponary;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Deathmatch;

/// <summary>Deathmatch without teams. Players spawn anywhere with a random weapon, and only personal scores count.</summary>
public sealed class ArcadeGameController : DeathmatchController
{
    /// <summary>The points for a kill.</summary>
    [Field]
    private int _killScore = 10;

    /// <summary>The points for an assist.</summary>
    [Field]
    private int _assistScore = 3;

    protected override ISpawnPointProvider CreateSpawnPointProvider() => new RandomSpawnProvider();

    protected override IGameStateHandler CreateWinnersState(double seconds) => new PersonalWinnersState(seconds);

    /// <summary>No, because the weapons are random.</summary>
    public override bool CountsForStatistics => false;

    public override bool IsFreeForAll => true;

    protected override void AddKillScore(HitEvent hit) => GetLocalPlayer().AddScore(_killScore);

    protected override void AddAssistScore() => GetLocalPlayer().AddScore(_assistScore);

    protected override void AddTeamKill(HitEvent hit) { }

    protected override void ShowScores()
    {
        Display.PersonalGameStatsView.Show();
        // During the warm-up, the clock shows how long the match will take.
        Display.PersonalGameStatsView.SetTime(DeathMatchDuration);
    }

    protected override void OnTeamScoreChanged(Team team) { }

    protected override void InitHudViews()
    {
        base.InitHudViews();
        WeaponBuyHud.Instance!.ShowRandomWeaponToggle();
    }

    /// <summary>Whether the player gets another weapon in each life.</summary>
    private bool DrawsAnew => WeaponBuyHud.Instance!.IsRandomWeaponEnabled;

    protected override WeaponId GetPistolWeaponId() => DrawsAnew ? DrawPistol() : ChosenPistol ??= DrawPistol();

    protected override WeaponId GetPrimaryWeaponId() => DrawsAnew ? DrawPrimary() : base.GetPrimaryWeaponId();

    private static WeaponId DrawPistol() => WeaponManager.Instance.GetRandomGunId(GunType.Pistol);
}
