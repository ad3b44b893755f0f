using System.Net.Sockets;

namespace Korvanth.RpcSupport;

public static class SocketUtils
{
    /// <summary>Lets the operating system test an idle connection. The transport does not need it, because it sends pings.</summary>
    public static void KeepAlive(Socket socket, int pollSeconds)
    {
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, pollSeconds != 0);
        if (pollSeconds == 0)
            return;
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, pollSeconds);
        // The shortest interval that all operating systems support.
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, 1);
    }
}
