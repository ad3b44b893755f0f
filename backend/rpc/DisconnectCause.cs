namespace Korvanth.RpcSupport;

/// <summary>Why a connection has ended unexpectedly.</summary>
public enum DisconnectCause
{
    /// <summary>There was no answer to a ping.</summary>
    ClientTimeout = 0,

    /// <summary>The socket is no longer connected.</summary>
    SocketClosed = 1,

    /// <summary>Reading or writing has ended, for example because the server has closed the connection.</summary>
    NetworkClosed = 2,
}
