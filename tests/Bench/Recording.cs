using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Server;
using Microsoft.Extensions.Time.Testing;

namespace Korvanth.Tests;

/// <summary>
/// Records everything that clients send to a server, with the time, so that a failed run can be repeated with a new server.
/// </summary>
public sealed class Recording : ILinkListener
{
    private readonly LocalListener _source;
    private readonly List<Entry> _entries = [];
    private readonly long _start;
    private int _links;

    private Recording(LocalListener source) => (_source, _start) = (source, source.Clock.GetTimestamp());

    public static Recording Of(LocalListener source) => new(source);

    public int Port => _source.Port;

    public bool Accept(out ILink link)
    {
        if (!_source.Accept(out link))
            return false;
        link = new Recorder(this, link, _links++);
        Add(_links - 1, null, false);
        return true;
    }

    public void Close() => _source.Close();

    /// <summary>Repeats the recorded run with a new server, in the same steps.</summary>
    public void Replay(RoomServer server, FakeTimeProvider clock, int stepMs = 10)
    {
        var start = clock.GetTimestamp();
        var stage = new Stage();
        server.Listen(stage);
        var end = _entries.Count == 0 ? 0 : _entries[^1].At;
        for (var next = 0; next < _entries.Count || clock.GetTimestamp() - start <= end; )
        {
            clock.Advance(TimeSpan.FromMilliseconds(stepMs));
            for (; next < _entries.Count && _entries[next].At <= clock.GetTimestamp() - start; next++)
                stage.Play(_entries[next]);
            server.Step();
        }
    }

    private void Add(int link, byte[]? bytes, bool reliable) =>
        _entries.Add(new Entry(_source.Clock.GetTimestamp() - _start, link, bytes, reliable));

    /// <param name="Bytes">Null if the connection is opened or closed.</param>
    private readonly record struct Entry(long At, int Link, byte[]? Bytes, bool Reliable);

    /// <summary>Forwards everything and records what arrives.</summary>
    private sealed class Recorder(Recording recording, ILink link, int number) : LinkProxy(link)
    {
        private bool _isOver;

        public override LinkState State
        {
            get
            {
                if (base.State == LinkState.Closed && !_isOver)
                {
                    _isOver = true;
                    recording.Add(number, null, false);
                }
                return base.State;
            }
        }

        public override bool Receive(out LinkMessage message)
        {
            if (!base.Receive(out message))
                return false;
            recording.Add(number, message.Bytes.ToArray(), message.Reliable);
            return true;
        }
    }

    /// <summary>Plays back what the clients sent.</summary>
    private sealed class Stage : ILinkListener
    {
        private readonly Dictionary<int, ReplayedLink> _links = [];
        private readonly Queue<ILink> _waiting = [];

        public int Port => 0;

        public void Play(Entry entry)
        {
            if (!_links.TryGetValue(entry.Link, out var link))
                _waiting.Enqueue(_links[entry.Link] = new ReplayedLink());
            else if (entry.Bytes == null)
                link.Close(DisconnectCause.None);
            else
                link.Inbox.Enqueue(new LinkMessage(entry.Bytes, entry.Reliable));
        }

        public bool Accept(out ILink link) => _waiting.TryDequeue(out link!);

        public void Close() { }
    }

    private sealed class ReplayedLink : ILink
    {
        public readonly Queue<LinkMessage> Inbox = [];

        public LinkState State { get; private set; } = LinkState.Connected;
        public DisconnectCause Cause { get; private set; }
        public int RoundTripMs => 0;
        public int SilentMs => 0;
        public bool IsFromThisProcess => true;
        public long UnsentBytes => 0;
        public LinkStatistics Statistics => default;

        public void Send(ReadOnlySpan<byte> message, bool reliable) { }

        public bool Receive(out LinkMessage message) => Inbox.TryDequeue(out message);

        public void Close(DisconnectCause cause) => (State, Cause) = (LinkState.Closed, cause);
    }
}
