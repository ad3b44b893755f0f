/*
 * Edits the set of topics in the caller's own session, which Sessions.Subscribers matches to pick
 * the connections for a push.
 */
namespace Korvanth.Zenk.Server.Players;

/// <summary>The topics that a player has subscribed to.</summary>
internal sealed class TopicService(Backend backend) : Service(backend), IZenkRemoteService
{
    private const int MostTopics = 32;

    public void Subscribe(string topic, CancellationToken ct)
    {
        var topics = Backend.Sessions.Find(Me)!.Topics;
        var isKnown = topic == Topics.Trades || topic.StartsWith(Topics.GlobalChat) || topic.StartsWith(Topics.Trade);
        // The count is checked before Add, so with 32 topics even one already in the set is
        // refused.
        if (!isKnown || topic.Length > 64 || topics.Count >= MostTopics)
            throw Refused.OutOfRange;
        topics.Add(topic);
    }

    public void Unsubscribe(string topic, CancellationToken ct) => Backend.Sessions.Find(Me)!.Topics.Remove(topic);
}
