using Korvanth.Vashmere.Matchmaking;
using Korvanth.Vashmere.UI;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>
/// The player's way into a match, alone or with a party: from PLAY until the match loads. There is one at a time, and the room that it finds
/// belongs to it. It ends early if the player cancels it or signs out, or if the page or the party for which it runs is gone. The client then
/// leaves the room. Otherwise, it would be the master client of a match that never starts, and others would wait for it there.
/// </summary>
public sealed class MatchSearch
{
    /// <summary>In seconds. A cancelled search ends at once, unless the network hangs.</summary>
    private const float LongestEnd = 10;

    private static readonly PerApp<MatchSearch?> _current = new();

    private readonly CancellationTokenSource _cancellation = new();
    private Func<bool> _isWanted;
    private bool _hasMatch;

    private MatchSearch(Func<bool> isWanted) => _isWanted = isWanted;

    public static bool IsRunning => _current.Value != null || IsCasualRunning || IsRankedRunning;

    /// <summary>Whether the running search has been cancelled. It ends a moment later.</summary>
    public static bool IsEnding => _current.Value?._cancellation.IsCancellationRequested == true;

    // Both controllers exist only in the menu.
    private static bool IsCasualRunning => MatchmakingController.HasInstance && MatchmakingController.Instance.IsRunning;
    private static bool IsRankedRunning => RankedMatchmakingController.HasInstance && RankedMatchmakingController.Instance.IsBusy;

    /// <summary>Takes the player into a room and loads its match. Waits for a cancelled search before it begins.</summary>
    /// <param name="isWanted">Checked every frame. If it returns false, the search is cancelled.</param>
    /// <param name="enterRoom">Completes when the match can be loaded. It gets the source with which the search is cancelled.</param>
    public static async Task Run(Func<bool> isWanted, Func<CancellationTokenSource, Task> enterRoom)
    {
        await WaitWhile(() => IsEnding);
        if (IsRunning)
            throw new InvalidOperationException("Matchmaking already in progress");
        var search = _current.Value = new MatchSearch(isWanted);
        try
        {
            await search.Run(enterRoom);
        }
        catch
        {
            await LeaveRoom();
            throw;
        }
        finally
        {
            _current.Value = null;
        }
    }

    /// <summary>Cancels the search, whoever has started it. Its task ends a moment later.</summary>
    public static void Cancel()
    {
        _current.Value?._cancellation.Cancel();
        if (IsCasualRunning)
            MatchmakingController.Instance.Cancel();
        if (IsRankedRunning)
            RankedMatchmakingController.Instance.Cancel();
    }

    /// <summary>Cancels the search, and waits until nothing is left of it.</summary>
    public static Task Stop()
    {
        Cancel();
        return WaitWhile(() => IsRunning);
    }

    /// <summary>Called when all players have accepted a ranked match. It is played, whatever becomes of the party.</summary>
    public static void Commit()
    {
        if (_current.Value is { } search)
            search._isWanted = () => true;
    }

    /// <summary>Called when the match of the present room loads. From now on, the room belongs to the match.</summary>
    public static void HandOver()
    {
        if (_current.Value is { } search)
            search._hasMatch = true;
    }

    private async Task Run(Func<CancellationTokenSource, Task> enterRoom)
    {
        var entering = Enter(enterRoom);
        while (!entering.IsCompleted && !_hasMatch)
        {
            EndIfUnwanted();
            await AsyncDialogs.NextFrame().AsTask();
        }
        if (!_hasMatch)
        {
            await entering;
            return;
        }
        // A party's match can load before its leader's last request has been answered. Nothing depends on the answer any more.
        _cancellation.Cancel();
        await entering.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
    }

    private async Task Enter(Func<CancellationTokenSource, Task> enterRoom)
    {
        EndIfUnwanted();
        _cancellation.Token.ThrowIfCancellationRequested();
        await enterRoom(_cancellation);
        EndIfUnwanted();
        _cancellation.Token.ThrowIfCancellationRequested();
        LobbyActions.StartGame();
    }

    private void EndIfUnwanted()
    {
        if (!_isWanted())
            _cancellation.Cancel();
    }

    private static async Task WaitWhile(Func<bool> isTrue)
    {
        for (var start = Time.UnscaledNow; isTrue() && Time.UnscaledNow - start < LongestEnd; )
            await AsyncDialogs.NextFrame().AsTask();
    }

    private static async Task LeaveRoom()
    {
        // The room can also be that of a friend, whom the player follows at the moment.
        if (PhotonNetwork.inRoom && !MatchmakingManager.Instance.IsBusy)
            await MatchmakingManager.Disconnect();
    }
}
