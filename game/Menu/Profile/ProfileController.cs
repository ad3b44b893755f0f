/*
 * Fills the local player's page each time it opens: player and statistics come from their services
 * and go to the profile, clan and statistics parts. Both services must already hold their data.
 */
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Player;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Profile;

/// <summary>The page with the local player's profile and statistics.</summary>
public sealed class ProfileController : TabController<ProfileController>
{
    [Field]
    private PlayerProfileController _playerProfileController = null!;

    [Field]
    private ClanInfoView _clanInfoView = null!;

    [Field]
    private StatsMainController _statsMainController = null!;

    public override void Initialize()
    {
        base.Initialize();
        _statsMainController.Initialize();
    }

    protected override void OnOpen()
    {
        var (player, stats) = (ZenkPlayerService.Instance!.Player!, ZenkPlayerStatsService.Instance!.Stats!);
        _playerProfileController.SetPlayer(player, stats);
        _clanInfoView.Init(player);
        // Must come before Open, because StatsMainController reads the profile of a tab there to
        // choose which tab to select.
        _statsMainController.SetProfile(new PlayerProfile(player, stats));
        _statsMainController.Open();
    }

    protected override void OnClose() => _statsMainController.Close();
}
