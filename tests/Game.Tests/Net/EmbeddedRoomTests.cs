using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Korvanth.Rooms.Server;

namespace Korvanth.Vashmere.Tests.Net;

public sealed class EmbeddedRoomTests
{
    [Fact]
    public void The_first_window_serves_and_the_next_takes_over_when_it_closes()
    {
        var port = FreePort();
        // Real sockets and a thread of their own: real time. All windows go on meanwhile, as they do on a desktop.
        var windows = new List<App>();
        var first = Open();
        Enter(first);
        var second = Open();
        Enter(second);
        Until(() => In(first, () => PhotonNetwork.playerList.Length == 2));

        windows.Remove(first);
        first.Dispose();
        Until(() => In(second, () => !PhotonNetwork.connected));
        Enter(second);
        second.Dispose();

        App Open()
        {
            var app = new App(new AppOptions { DataFolder = Directory.CreateTempSubdirectory("vashmere-test").FullName });
            windows.Add(app);
            using var _ = app.Enter();
            EmbeddedRooms.Enable(new RoomServerOptions());
            return app;
        }
        void Enter(App app)
        {
            Assert.True(In(app, () => PhotonNetwork.ConnectToMaster("127.0.0.1", port, "", "1.0")));
            Until(() => In(app, () => PhotonNetwork.connectedAndReady));
            In(app, () => PhotonNetwork.JoinOrCreateRoom("room", null, null, null));
            Until(() => In(app, () => PhotonNetwork.inRoom));
        }
        void Until(Func<bool> isSo)
        {
            for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(10))
            {
                Assert.True(watch.Elapsed.TotalSeconds < 60, "It takes too long.");
                windows.ForEach(window => window.Step(0.01));
            }
        }
        static bool In(App app, Func<bool> ask)
        {
            using var _ = app.Enter();
            return ask();
        }
    }

    private static int FreePort()
    {
        using var socket = new UdpClient(0);
        return ((IPEndPoint)socket.Client.LocalEndPoint!).Port;
    }
}
