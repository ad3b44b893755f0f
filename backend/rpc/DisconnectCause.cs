namespace Korvanth.RpcSupport;

/// <summary>Why a connection ended that nobody had asked to end.</summary>
public enum DisconnectCause
{
    /// <summary>Nothing came back after a ping.</summary>
    ClientTimeout = 0,

    /// <summary>The socket itself reports that it is no longer connected.</summary>
    SocketClosed = 1,

    /// <summary>Reading or writing has ended although the socket seems fine, as when the server hangs up.</summary>
    NetworkClosed = 2,
}
