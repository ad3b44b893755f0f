using Korvanth.Rooms;
using Korvanth.Rooms.Links;
using Korvanth.Rooms.Wire;

namespace Rooms.Tests;

/// <summary>A line to the server that breaks once, right after a certain message.</summary>
internal sealed class WeakLine(IDialer dialer) : IDialer
{
    /// <summary>The kind of the last message that arrives, or null if the line holds.</summary>
    public ToClient? Last { get; set; }

    public ILink Dial(string address, int port, int timeoutMs) => new Link(this, dialer.Dial(address, port, timeoutMs));

    private sealed class Link(WeakLine line, ILink link) : LinkProxy(link)
    {
        private bool _isBroken;

        public override LinkState State => _isBroken ? LinkState.Closed : base.State;

        public override bool Receive(out LinkMessage message)
        {
            message = default;
            if (_isBroken || !base.Receive(out message))
                return false;
            if (line.Last != (ToClient)message.Bytes.Span[0])
                return true;
            (_isBroken, line.Last) = (true, null);
            return true;
        }
    }
}
