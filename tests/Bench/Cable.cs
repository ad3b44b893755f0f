using Korvanth.Rooms;
using Korvanth.Rooms.Links;

namespace Korvanth.Tests;

/// <summary>
/// A client's own line to the room server. While it is unplugged, nothing gets through, not even on connections that the client opens
/// meanwhile. <see cref="Bench.PullCable"/> only interrupts the present connection.
/// </summary>
public sealed class Cable : ILinkListener
{
    private readonly LocalListener _line;
    private ILink? _opened;

    /// <param name="conditions">The quality of the line.</param>
    public Cable(Bench bench, LinkConditions conditions)
    {
        _line = new LocalListener(bench.Clock) { Conditions = conditions };
        bench.Rooms.Listen(this);
    }

    /// <summary>The client must connect to this port.</summary>
    public int Port => _line.Port;

    public bool IsUnplugged { get; private set; }

    public void Unplug(RoomClient client)
    {
        IsUnplugged = true;
        Bench.PullCable(client);
    }

    /// <summary>
    /// The present connection goes on if neither side has given it up. Otherwise the client's attempt to open a new one reaches the server now.
    /// </summary>
    public void PlugIn(RoomClient client)
    {
        IsUnplugged = false;
        Bench.PlugIn(client);
    }

    bool ILinkListener.Accept(out ILink link)
    {
        // The client has given up all earlier attempts.
        while (_line.Accept(out var opened))
            _opened = opened;
        link = _opened!;
        if (IsUnplugged || _opened == null)
            return false;
        _opened = null;
        return true;
    }

    void ILinkListener.Close() => _line.Close();
}
