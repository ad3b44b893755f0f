using Korvanth.Vashmere.Profile;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>A tab about one player. Several profiles can be open, so there is one for each.</summary>
public abstract class BaseStatsController : FrameTabController
{
    public PlayerProfile Profile { get; private set; } = null!;

    protected ZenkPlayer Player => Profile.Player;
    protected ZenkPlayerStats Stats => Profile.Stats;

    /// <summary>Seen from the next opening on.</summary>
    public void SetProfile(PlayerProfile profile) => Profile = profile;

    protected override void OnClose() { }
}

/// <summary>All matches without ranks.</summary>
public sealed class CommonStatsTabController : BaseStatsController
{
    [Field]
    private GeneralStatsView _generalStatsView = null!;

    [Field]
    private WeaponsStatsView _weaponsStatsView = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        _weaponsStatsView.Weapons = WeaponResources.LoadAllBaseParameters();
    }

    protected override void OnOpen()
    {
        _generalStatsView.Show(Player, Stats, StatsFilter.CommonMode);
        _weaponsStatsView.Show(Stats, StatsFilter.CommonMode);
    }
}
