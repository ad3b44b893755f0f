/*
 * Count refuses a player's sixth line within five seconds, judged by the times of the accepted
 * ones.
 */
namespace Korvanth.Zenk.Server.Friends;

/// <summary>Nobody talks faster than others can read.</summary>
internal sealed class ChatPace(World world)
{
    private const int Lines = 5;
    private const long Span = 5000;

    private readonly Dictionary<string, Queue<long>> _recent = [];

    public void Count(string playerId)
    {
        if (!_recent.TryGetValue(playerId, out var times))
            _recent.Add(playerId, times = new Queue<long>());
        while (times.TryPeek(out var oldest) && world.Now - oldest >= Span)
            times.Dequeue();
        // Refused lines are not recorded, so trying again does not lengthen the wait.
        if (times.Count >= Lines)
            throw Refused.TooManyMessages;
        times.Enqueue(world.Now);
    }

    public void Forget(string playerId) => _recent.Remove(playerId);
}
