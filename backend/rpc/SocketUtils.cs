using System.Net.Sockets;

namespace Korvanth.RpcSupport;

public static class SocketUtils
{
    /// <summary>Lets the system itself test an idle connection. The transport does without, since it pings.</summary>
    public static void KeepAlive(Socket socket, int pollSeconds)
    {
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, pollSeconds != 0);
        if (pollSeconds == 0)
            return;
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, pollSeconds);
        // The shortest pause between two probes that every system accepts.
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, 1);
    }
}
