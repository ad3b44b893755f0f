/*
 * Checks a message, counts it against the sender's chat limit and pushes it to the sessions
 * subscribed to its topic.
 */
namespace Korvanth.Zenk.Server.Friends;

/// <summary>The public chat. Messages are not stored.</summary>
internal sealed class GlobalChatService(Backend backend) : Service(backend), IGlobalChatRemoteService
{
    public void SendGlobalChatMessage(string topic, string message, CancellationToken ct)
    {
        // Both conditions are needed: the prefix limits this to chat topics, and the subscription
        // limits it to those the caller has joined.
        if (!topic.StartsWith(Topics.GlobalChat) || !Backend.Sessions.Find(Me)!.Topics.Contains(topic))
            throw Refused.NotAllowed;
        var text = TextRules.Clean(message, TextLimits.ChatLine);
        Backend.ChatPace.Count(Me);
        Backend
            .Pushes.To<IGlobalChatRemoteEventListener>(Backend.Sessions.Subscribers(topic))
            .OnIncomingGlobalChatMessage(
                new GlobalChatUserMessage
                {
                    SenderId = Me,
                    Message = text,
                    Timestamp = Now,
                }
            );
    }
}
