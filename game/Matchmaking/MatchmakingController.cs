/*
 * Guards casual searches so that one runs at a time, and ties them to sound and analytics. Find
 * and Create wrap the matching MatchmakingManager call and hand it to Run, which picks the region,
 * holds the cancellation source and cleans up. Join goes straight to the manager, so it neither
 * sets IsRunning nor reports failures here.
 */
using Korvanth.Vashmere.Analytics;

namespace Korvanth.Vashmere.Matchmaking;

/// <summary>Searches for casual matches in the chosen region. Only one search can run at a time.</summary>
public sealed class MatchmakingController : Singleton<MatchmakingController>
{
    /// <summary>
    /// Also marks a running search: Run sets it at the start and clears it at the end.
    /// </summary>
    private CancellationTokenSource? _cancellation;

    public bool IsRunning => _cancellation != null;

    protected override void Initialize() { }

    public Task<MatchmakingResult> Find(FindFilter filter, IMatchmakingProgress progress, CancellationTokenSource? cancellation)
    {
        ArgumentNullException.ThrowIfNull(filter);
        return Run(cancellation, (region, token) => MatchmakingManager.Instance.Find(region, filter, Forward(progress), token));
    }

    public Task<MatchmakingResult> Create(CreateOptions options, IMatchmakingProgress progress, CancellationTokenSource? cancellation)
    {
        ArgumentNullException.ThrowIfNull(options);
        return Run(cancellation, (region, token) => MatchmakingManager.Instance.Create(region, options, Forward(progress), token));
    }

    /// <summary>Joins a known room. This can't be cancelled.</summary>
    public async Task Join(string region, JoinOptions options, MatchmakingManager.ProgressCallback? progress)
    {
        await MatchmakingManager.Instance.Join(region, options, progress, default);
        SoundManager.Instance.SetGameConfirmedState();
    }

    /// <summary>Cancels the search. Its task ends a moment later.</summary>
    public void Cancel() => _cancellation?.Cancel();

    private async Task<MatchmakingResult> Run(
        CancellationTokenSource? cancellation,
        Func<string, CancellationToken, Task<MatchmakingResult>> search
    )
    {
        if (IsRunning)
            throw new InvalidOperationException("Matchmaking already in progress");
        // Read before the source is stored: if this throws, IsRunning stays false.
        var region = Regions.SelectedRegion.Location;
        // The caller's own source is used if there is one, so cancelling it and calling Cancel
        // have the same effect.
        _cancellation = cancellation ?? new CancellationTokenSource();
        try
        {
            var result = await search(region, _cancellation.Token);
            SoundManager.Instance.SetGameConfirmedState();
            return result;
        }
        catch (Exception failure)
        {
            AnalyticsEvents.SendRoomServiceError(failure);
            throw;
        }
        finally
        {
            // Runs after success, failure and cancellation; otherwise later searches would be
            // refused.
            _cancellation = null;
        }
    }

    /// <summary>
    /// Drops the player count, which the interface has no place for.
    /// </summary>
    private static MatchmakingManager.ProgressCallback Forward(IMatchmakingProgress progress) =>
        (server, _, ping, text) => progress.OnMatchmakingProgress(server, ping, text);
}
