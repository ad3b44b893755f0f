using System.Collections.Concurrent;
using Korvanth.Rooms.Match;

namespace Korvanth.Vashmere.Practice;

/// <summary>Starts bots for the rooms that this game serves, so that nobody waits alone for a match.</summary>
public sealed class PracticeHost : IPracticeHost, IDisposable
{
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(1);

    private readonly ConcurrentDictionary<PracticePlayer, bool> _players = [];

    public void RoomWanted(string name, string gameVersion, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var player = new PracticePlayer(name);
            _players[player] = true;
            player.Start(() => _players.TryRemove(player, out _));
        }
    }

    /// <summary>All bots leave their rooms and delete their folders. Those who are still loading a level are not waited for.</summary>
    public void Dispose()
    {
        foreach (var player in _players.Keys)
            player.Leave();
        SpinWait.SpinUntil(() => _players.IsEmpty, _patience);
    }
}
