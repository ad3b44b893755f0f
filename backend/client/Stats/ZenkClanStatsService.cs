/*
 * Keeps the statistics of the player's current clan in step with the backend. Load fetches them in
 * full, events of the clan service load them again or drop them, and the nested listener applies
 * single changes pushed by the backend before it raises OnClanStatsUpdatedEvent. GetClanStatsById
 * builds a separate object for another clan and leaves Stats alone.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Stats;

/// <summary>The backend has changed statistics of the player's clan.</summary>
public sealed record OnClanStatsUpdatedEventArgs;

/// <summary>The statistics of the player's clan, and access to those of others.</summary>
public sealed class ZenkClanStatsService : ZenkService<ZenkClanStatsService>
{
    public readonly ZenkEvent<OnClanStatsUpdatedEventArgs> OnClanStatsUpdatedEvent = new();

    private readonly ClanStatsRemoteService _statsRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly ClanStatsRemoteEventListener _clanStatsRemoteEventListener;
    /// <summary>
    /// Volatile because clan events, loading and pushed changes replace or read it without a lock.
    /// </summary>
    private volatile ZenkClanStats? _stats;

    public ZenkClanStatsService()
    {
        _clanStatsRemoteEventListener = new ClanStatsRemoteEventListener(this);
        // ZenkClanService must exist before this service is constructed, or the subscriptions
        // below fail on null.
        var clans = ZenkClanService.Instance!;
        clans.JoinedToClanHandler += _ => Reload();
        // A new member has no table in the loaded object, and MembersStats cannot grow, so
        // everything is loaded again.
        clans.ClanMemberJoinedToClanHandler += _ => Reload();
        clans.LeftFromClanHandler += _ => Stats = null;
        clans.KickedFromClanHandler += _ => Stats = null;
    }

    /// <summary>Null without a clan.</summary>
    public ZenkClanStats? Stats
    {
        get => _stats;
        set => _stats = value;
    }

    public override void Load()
    {
        var response = _statsRemoteService.GetCurrentClanStats(new GetCurrentClanStatsRequest(), default);
        // A response without clan statistics means there is no clan, which is a normal state and
        // not an error.
        Stats = response.ClanStats == null ? null : new ZenkClanStats(response.ClanStats, response.ClanMemberStats);
    }

    protected override object[] Listeners => [_clanStatsRemoteEventListener];

    public Task<ZenkClanStats> GetClanStatsByIdAsync(string clanId) => ZenkApi.Async(() => GetClanStatsById(clanId));

    /// <summary>
    /// Blocks until the backend answers. Unlike in Load, a response without clan statistics throws
    /// here, as the constructor rejects null.
    /// </summary>
    public ZenkClanStats GetClanStatsById(string clanId)
    {
        var response = _statsRemoteService.GetClanStats(new GetClanStatsRequest { ClanId = clanId }, default);
        return new ZenkClanStats(response.ClanStats, response.ClanMemberStats);
    }

    public void InvokeOnStatsUpdatedEvent() => OnClanStatsUpdatedEvent.Invoke(new OnClanStatsUpdatedEventArgs());

    /// <summary>Joining a clan succeeds even if its statistics cannot be loaded.</summary>
    private void Reload()
    {
        try
        {
            Load();
        }
        catch (Exception e)
        {
            Logger.Error(e);
        }
    }

    private sealed class ClanStatsRemoteEventListener(ZenkClanStatsService service) : IClanStatsRemoteEventListener
    {
        public void OnClanStatsUpdated(OnClanStatsUpdatedEvent e)
        {
            // Taken once, so that the whole event works on the same object even if Stats is
            // replaced meanwhile. Without a clan the event is dropped.
            if (service.Stats is not { } clan)
                return;
            foreach (var stat in e.ClanStats?.Stats ?? [])
                clan.Update(stat);
            // The member list is fixed when the object is built. An unknown player is logged and
            // skipped, and the remaining members are still updated.
            foreach (var member in e.ClanMemberStats)
                if (clan.MembersStats.Contains(member.PlayerId))
                    foreach (var stat in member.Stats)
                        clan.MembersStats.GetById(member.PlayerId).Update(stat);
                else
                    Logger.Error($"ClanMember {member.PlayerId} not found");
            // Raised last, so that subscribers already read the new values.
            service.InvokeOnStatsUpdatedEvent();
        }
    }
}
