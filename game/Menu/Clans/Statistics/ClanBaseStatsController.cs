/*
 * Gives the statistics tabs access to one ClanProfileData and implements the general tab.
 * SetProfileData must run before a tab is opened or refreshed, because Clan, Members and Stats
 * read _data, which is null until then. GeneralStatsTabController draws level and rank from that
 * data, but asks ZenkMatchService for the last match and follows its event for finished matches
 * from OnOpen to OnClose.
 */
using Korvanth.Vashmere.Main.Matches;
using Korvanth.Vashmere.UI;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Matches;
using Korvanth.Zenk.Matches.Events;
using Korvanth.Zenk.Stats;

namespace Korvanth.Vashmere.Main.Clan.Statistics;

/// <summary>The base of the tabs with a clan's statistics. Each open profile has its own tabs.</summary>
public abstract class ClanBaseStatsController : FrameTabController
{
    private ClanProfileData _data = null!;

    protected ZenkClan Clan => _data.Clan;
    protected ZenkClanMembers Members => _data.Members;
    protected ZenkClanStats Stats => _data.Stats;

    public void SetProfileData(ClanProfileData data) => _data = data;

    public abstract void Refresh();

    protected override void OnClose() { }
}

/// <summary>Shows the clan's level, rank and last match.</summary>
public sealed class GeneralStatsTabController : ClanBaseStatsController
{
    [Field]
    private ClanLevelView _levelView = null!;

    [Field]
    private ClanRankView _rankView = null!;

    [Field]
    private ClanMatchRowView _lastMatchRowView = null!;

    protected override void OnInitialize()
    {
        base.OnInitialize();
        // This row is not part of a list, so it needs its own handler. Without a living preview
        // controller a click opens nothing.
        _lastMatchRowView.ClickHandler = id => MatchPreviewController.Instance.IfAlive()?.Open(id);
    }

    protected override void OnOpen()
    {
        Refresh();
        UpdateLastMatch();
        ZenkMatchService.Instance!.OnClanMatchFinishedEvent.AddListener(OnMatchFinished);
    }

    protected override void OnClose()
    {
        base.OnClose();
        // The service may be gone by the time the tab closes, so it is checked for null here.
        ZenkMatchService.Instance?.OnClanMatchFinishedEvent.RemoveListener(OnMatchFinished);
    }

    public override void Refresh()
    {
        _levelView.SetStats(Stats);
        _rankView.SetStats(Stats);
    }

    private void OnMatchFinished(MatchFinishedEventArgs _) => UpdateLastMatch();

    /// <summary>Updates the last match. It is only known for the player's own clan.</summary>
    private void UpdateLastMatch()
    {
        // For another clan this is null, which hides the row, as it does for the player's own clan
        // when no last match is known.
        var match = ClanRoles.IsMyClan(Clan) ? ZenkMatchService.Instance!.GetLastClanMatch() : null;
        _lastMatchRowView.SetVisible(match != null);
        if (match != null)
            _lastMatchRowView.SetMatchStats(new ClanMatchEntry(Clan, match));
    }
}
