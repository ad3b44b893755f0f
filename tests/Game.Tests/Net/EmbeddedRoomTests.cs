using Korvanth.Rooms.Server;

namespace Korvanth.Vashmere.Tests.Net;

public sealed class EmbeddedRoomTests
{
    [Fact]
    public void The_first_window_serves_and_the_next_takes_over_when_it_closes()
    {
        const int port = 45055;
        // Real sockets and a thread of their own: real time.
        App Open()
        {
            var app = new App(new AppOptions { DataFolder = Directory.CreateTempSubdirectory("vashmere-test").FullName });
            using var _ = app.Enter();
            EmbeddedRooms.Enable(new RoomServerOptions());
            PhotonNetwork.ConnectToMaster("127.0.0.1", port, "", "1.0");
            return app;
        }
        void Until(App app, Func<bool> isSo)
        {
            for (var i = 0; i < 500; i++)
            {
                using (app.Enter())
                    if (isSo())
                        return;
                app.Step(0.01);
                Thread.Sleep(10);
            }
            Assert.Fail("It takes too long.");
        }
        var (first, second) = (Open(), Open());
        foreach (var app in (App[])[first, second])
        {
            Until(app, () => PhotonNetwork.connectedAndReady);
            using (app.Enter())
                PhotonNetwork.JoinOrCreateRoom("room", null, null, null);
            Until(app, () => PhotonNetwork.inRoom);
        }
        Until(first, () => PhotonNetwork.playerList.Length == 2);

        first.Dispose();
        Until(second, () => !PhotonNetwork.connected);
        using (second.Enter())
            Assert.True(PhotonNetwork.ConnectToMaster("127.0.0.1", port, "", "1.0"));
        Until(second, () => PhotonNetwork.connectedAndReady);
        second.Dispose();
    }
}
