using Korvanth.Rooms;
using Korvanth.Rooms.Links;

namespace Korvanth.Tests;

/// <summary>Passes everything on to another connection. Derived classes listen to it or disturb it.</summary>
public abstract class LinkProxy(ILink link) : ILink
{
    public virtual LinkState State => link.State;
    public DisconnectCause Cause => link.Cause;
    public int RoundTripMs => link.RoundTripMs;
    public int SilentMs => link.SilentMs;
    public bool IsFromThisProcess => link.IsFromThisProcess;
    public long UnsentBytes => link.UnsentBytes;
    public LinkStatistics Statistics => link.Statistics;

    public virtual void Send(ReadOnlySpan<byte> message, bool reliable) => link.Send(message, reliable);

    public virtual bool Receive(out LinkMessage message) => link.Receive(out message);

    public void Close(DisconnectCause cause) => link.Close(cause);
}
