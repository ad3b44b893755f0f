/*
 * Manages the membership in one public room and passes its messages on. Subscribe and Unsubscribe
 * mark the service as busy, call the backend outside the lock and store the outcome through End.
 * The event listener only queues incoming messages. The job QueueProcess takes them out in order,
 * finds each sender through ChatPlayers and raises the event. Unload drops the queue, the known
 * players and the state of the room.
 */
using System.Collections.Concurrent;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;
using Korvanth.Zenk.Chat.Events;
using Korvanth.Zenk.Chat.Exceptions;
using Korvanth.Zenk.Protobuf;

namespace Korvanth.Zenk.Chat;

/// <summary>The public chat. The player is in one room at a time. Messages arrive in small batches with their senders.</summary>
public sealed class ZenkGlobalChatService : ZenkService<ZenkGlobalChatService>
{
    public readonly ZenkEvent<IncomingGlobalChatMsgEventArgs> OnIncomingGlobalChatMessageEvent = new();

    private readonly GlobalChatRemoteService _chatRemoteService = new(ZenkPlayerApi.Instance.ClientService);
    private readonly ChatPlayers _cachedPlayers = new(new FriendsRemoteService(ZenkPlayerApi.Instance.ClientService));
    private readonly GlobalChatEventListener _eventListener;
    private readonly ConcurrentQueue<GlobalChatUserMessage> _messageQueue = new();

    // Guards the three fields below. A subscription that completes after the connection has ended is ignored.
    private readonly Lock _lock = new();
    /// <summary>
    /// The room without the Topics.GlobalChat prefix, or null when the player is in none.
    /// </summary>
    private string? _topic;
    private bool _waitBusy;
    /// <summary>
    /// Rises with each reset. If Subscribe started in session 4 and Unload made it 5, End(4, ...)
    /// changes nothing, so the late result can't put the player back into a room.
    /// </summary>
    private int _session;

    public ZenkGlobalChatService()
    {
        _eventListener = new GlobalChatEventListener(this);
        ZenkPlayerApi.Instance.AddJob(QueueProcess);
    }

    public bool IsSubscribed => !string.IsNullOrEmpty(_topic);

    public uint MaxPlayersInCacheCount => ChatPlayers.MaxCount;

    public override void Load() { }

    protected override object[] Listeners => [_eventListener];

    /// <summary>The backend ends the subscription itself.</summary>
    public override void Unload()
    {
        ClearMessagesQueue();
        ClearPlayerCashe();
        ResetValues();
    }

    /// <summary>Joins a room. The task never fails. After an error the player is in no room.</summary>
    public Task Subscribe(string topic)
    {
        int session;
        // Checking and setting the busy flag under one lock lets only one of two simultaneous
        // calls through. The exceptions reach the caller directly, not through the task.
        lock (_lock)
        {
            if (_waitBusy)
                throw new ServiceIsBusyException();
            if (IsSubscribed)
                throw new GlobalChatAlreadySubscribedException();
            ArgumentNullException.ThrowIfNull(topic);
            _waitBusy = true;
            session = _session;
        }
        // The continuation also runs after an error, because otherwise the service would stay
        // busy.
        return ZenkPlayerApi
            .Instance.Subscribe(Topics.GlobalChat + topic)
            .ContinueWith(task => End(session, task.IsFaulted ? null : topic));
    }

    /// <summary>
    /// Unlike Subscribe, the task fails with ConnectionFailedException after an error, and the
    /// player stays in the room.
    /// </summary>
    public Task Unsubscribe()
    {
        int session;
        string topic;
        lock (_lock)
        {
            if (_waitBusy)
                throw new ServiceIsBusyException();
            if (!IsSubscribed)
                throw new GlobalChatAlreadyUnsubscribedException();
            _waitBusy = true;
            (session, topic) = (_session, _topic!);
        }
        return ZenkPlayerApi
            .Instance.Unsubscribe(Topics.GlobalChat + topic)
            .ContinueWith(task =>
            {
                // Must run before the exception is thrown, or later calls would find the service
                // busy.
                End(session, task.IsFaulted ? topic : null);
                if (task.IsFaulted)
                    throw new ConnectionFailedException();
                ClearMessagesQueue();
                ClearPlayerCashe();
            });
    }

    public Task SendMessage(string msg)
    {
        ArgumentNullException.ThrowIfNull(msg);
        string topic;
        // The room is copied under the lock and the message is sent after it is released, so a
        // slow call doesn't block the others. While the player is still joining, the first check
        // applies, as there is no room yet.
        lock (_lock)
        {
            if (!IsSubscribed)
                throw new DoNotSubscribedToGlobalChatException();
            if (_waitBusy)
                throw new ServiceIsBusyException();
            topic = _topic!;
        }
        return ZenkApi.Async(() => _chatRemoteService.SendGlobalChatMessage(Topics.GlobalChat + topic, msg, default));
    }

    public void ResetValues()
    {
        lock (_lock)
        {
            // Makes the results of calls that are still running outdated, so End ignores them.
            _session++;
            (_topic, _waitBusy) = (null, false);
        }
    }

    public void ClearMessagesQueue() => _messageQueue.Clear();

    public void ClearPlayerCashe() => _cachedPlayers.Clear();

    private void End(int session, string? topic)
    {
        lock (_lock)
            if (session == _session)
                (_topic, _waitBusy) = (topic, false);
    }

    private void QueueProcess()
    {
        // While the player is joining or leaving, messages stay in the queue for a later run.
        if (!IsSubscribed || _waitBusy)
            return;
        // Getting an unknown sender blocks this loop, so the following messages wait and keep
        // their order.
        while (_messageQueue.TryDequeue(out var message))
        {
            var line = new ZenkChatMessage
            {
                Sender = _cachedPlayers.Get(message.SenderId, message.Timestamp),
                Message = message.Message,
                Timestamp = message.Timestamp,
            };
            OnIncomingGlobalChatMessageEvent.Invoke(new IncomingGlobalChatMsgEventArgs(line));
        }
    }

    private sealed class GlobalChatEventListener(ZenkGlobalChatService service) : IGlobalChatRemoteEventListener
    {
        // Finding the sender may need a call, which must not block other events.
        public void OnIncomingGlobalChatMessage(GlobalChatUserMessage message) => service._messageQueue.Enqueue(message);
    }
}
