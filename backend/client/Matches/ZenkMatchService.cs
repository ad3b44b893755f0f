/*
 * Fetches finished matches from the backend and keeps the last match of the player's clan in
 * _lastClanMatch. Load fills that field when it is called and after the player joins a clan, the
 * listener replaces it when a clan battle ends, and leaving or being kicked clears it. The history
 * methods bypass the field and ask the backend on each call; their Async forms run the blocking
 * ones through ZenkApi.Async.
 */
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Clans;
using Korvanth.Zenk.Common;
using Korvanth.Zenk.Matches.Events;
using Korvanth.Zenk.Matches.Mappers;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Matches;

/// <summary>Finished matches: the history of players and clans, and the last match of the player's clan.</summary>
public sealed class ZenkMatchService : ZenkService<ZenkMatchService>
{
    public readonly ZenkEvent<MatchFinishedEventArgs> OnClanMatchFinishedEvent = new();
    public readonly ZenkEvent<MatchFinishedEventArgs> OnPlayerMatchFinishedEvent = new();

    private readonly MatchesRemoteService _matchesRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly MatchesRemoteEventListener _matchesRemoteEventListener;
    private volatile ZenkMatch? _lastClanMatch;

    public ZenkMatchService()
    {
        _matchesRemoteEventListener = new MatchesRemoteEventListener(this);
        // The clan service must exist before this one is created, because its events are
        // subscribed to here.
        var clans = ZenkClanService.Instance!;
        clans.JoinedToClanHandler += _ => Load();
        clans.LeftFromClanHandler += _ => _lastClanMatch = null;
        clans.KickedFromClanHandler += _ => _lastClanMatch = null;
    }

    /// <summary>The player can continue without the last match.</summary>
    public override void Load()
    {
        // Cleared before the request, so a failure cannot leave the match of a former clan behind.
        _lastClanMatch = null;
        try
        {
            // Without a ClanMatch in the answer the field stays null. A lost connection passes on
            // to the caller, while other errors are only logged.
            var last = _matchesRemoteService.GetCurrentPlayerLastMatch(new GetCurrentPlayerLastMatchRequest(), default);
            if (last.ClanMatch != null)
                _lastClanMatch = FinishedMatchMapper.Instance.ToOriginal(last.ClanMatch);
        }
        catch (Exception e) when (e is not ConnectionFailedException)
        {
            Logger.Error(e);
        }
    }

    protected override object[] Listeners => [_matchesRemoteEventListener];

    public bool HasLastClanMatch() => _lastClanMatch != null;

    /// <summary>
    /// Take the value once and test it for null, rather than call HasLastClanMatch first, as an
    /// event may change the field between two calls.
    /// </summary>
    public ZenkMatch? GetLastClanMatch() => _lastClanMatch;

    public Task<ZenkMatch[]> GetPlayerMatchesAsync(string playerId, ZenkOffset offset) =>
        ZenkApi.Async(() => GetPlayerMatches(playerId, offset));

    public ZenkMatch[] GetPlayerMatches(string playerId, ZenkOffset offset)
    {
        var request = new GetPlayerMatchesRequest { PlayerId = playerId, Offset = OffsetMapper.Instance.ToProto(offset) };
        return FinishedMatchMapper.Instance.ToOriginalArray(_matchesRemoteService.GetPlayerMatches(request, default).Matches);
    }

    public Task<ZenkMatch[]> GetClanMatchesAsync(string clanId, ZenkOffset offset) => ZenkApi.Async(() => GetClanMatches(clanId, offset));

    public ZenkMatch[] GetClanMatches(string clanId, ZenkOffset offset)
    {
        var request = new GetClanMatchesRequest { ClanId = clanId, Offset = OffsetMapper.Instance.ToProto(offset) };
        return FinishedMatchMapper.Instance.ToOriginalArray(_matchesRemoteService.GetClanMatches(request, default).Matches);
    }

    public Task<ZenkMatch> GetMatchByIdAsync(string matchId) => ZenkApi.Async(() => GetMatchById(matchId));

    /// <summary>
    /// Blocks until the backend answers and takes no token, so the caller cannot cancel it.
    /// </summary>
    public ZenkMatch GetMatchById(string matchId) =>
        FinishedMatchMapper.Instance.ToOriginal(_matchesRemoteService.GetMatch(new GetMatchRequest { MatchId = matchId }, default).Match);

    private sealed class MatchesRemoteEventListener(ZenkMatchService service) : IMatchesRemoteEventListener
    {
        public void OnMatchFinished(OnMatchFinishedEvent e)
        {
            var finished = new MatchFinishedEventArgs(FinishedMatchMapper.Instance.ToOriginal(e.Match));
            // Match types other than ClanBattle are reported as player matches and leave the last
            // clan match untouched.
            if (e.Match.MatchType != Protobuf.MatchType.ClanBattle)
            {
                service.OnPlayerMatchFinishedEvent.Invoke(finished);
                return;
            }
            // Stored before the event is raised, so a handler that calls GetLastClanMatch already
            // gets this match.
            service._lastClanMatch = finished.Match;
            service.OnClanMatchFinishedEvent.Invoke(finished);
        }
    }
}
