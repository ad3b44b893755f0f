/*
 * Checks that several windows on one machine can share rooms run by one of them, and that another
 * takes over when it closes. Open creates a window with embedded rooms enabled, and Until steps
 * all open windows until a condition holds. The statics, such as PhotonNetwork, are used inside
 * app.Enter, which In does for a single question. Windows must be closed through Close, which also
 * takes them off the list that Until steps.
 */
using System.Net;
using System.Net.Sockets;
using Korvanth.Rooms.Server;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tools;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Net;

public sealed class EmbeddedRoomTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test, so each test gets its own port and its own list
    /// of windows.
    /// </summary>
    private readonly int _port = FreePort();

    // These clients use real sockets and threads, so they run in real time. All windows continue meanwhile.
    private readonly List<App> _windows = [];

    [Fact]
    public void The_first_window_runs_the_rooms_until_it_closes_and_then_the_next_one()
    {
        var first = Open();
        Enter(first);
        var second = Open();
        Enter(second);
        Until(() => In(first, () => PhotonNetwork.playerList.Length == 2));

        Close(first);
        // The loss of the connection has to be seen first. Otherwise Enter could find the old
        // connection still ready and prove nothing about the new server.
        Until(() => In(second, () => !PhotonNetwork.connected));
        Enter(second);

        void Enter(App app)
        {
            Assert.True(In(app, () => PhotonNetwork.ConnectToMaster("127.0.0.1", _port, "", "1.0")));
            Until(() => In(app, () => PhotonNetwork.connectedAndReady));
            In(app, () => PhotonNetwork.JoinOrCreateRoom("room", null, null, null));
            Until(() => In(app, () => PhotonNetwork.inRoom));
        }
    }

    [Fact]
    public void A_window_that_is_still_loading_survives_the_end_of_the_first_one()
    {
        var first = Play();
        Until(() => In(first, IsPlaying));
        var second = Play();
        Until(() => In(second, () => PhotonNetwork.inRoom));
        // Makes sure that the first window closes at the intended moment: the second is in the
        // room but has no player yet.
        Assert.False(In(second, IsPlaying));

        Close(first);
        Until(() => In(second, IsPlaying));
        Assert.True(In(second, () => WeaponDropManager.IsNetworkReady));

        App Play()
        {
            var app = Open();
            using var _ = app.Enter();
            Recipes.Open();
            // Set before the level begins, so that both windows of the test meet at the same port.
            EmbeddedRooms.Port = _port;
            LevelTesting.Begin(LevelCatalog.GetLevel("TargetYard"));
            return app;
        }
        static bool IsPlaying() => PlayerManager.HasInstance && PlayerManager.Instance.LocalPlayer is { IsInstantiated: true };
    }

    public void Dispose()
    {
        // Loops over a copy, because Close removes the window from the list.
        foreach (var window in _windows.ToArray())
            Close(window);
    }

    private App Open()
    {
        var app = new App(new AppOptions { DataFolder = TemporaryFolder.Create() });
        // Listed before the rooms are enabled, so Dispose closes the window even if that step
        // throws.
        _windows.Add(app);
        using var _ = app.Enter();
        EmbeddedRooms.Enable(new RoomServerOptions());
        return app;
    }

    private void Close(App window)
    {
        _windows.Remove(window);
        window.Dispose();
    }

    /// <summary>
    /// Steps every open window, not just the one being asked, as the server may be running in
    /// another.
    /// </summary>
    private void Until(Func<bool> isSo) => Patience.Until(isSo, () => _windows.ForEach(window => window.Step(0.001)));

    private static bool In(App app, Func<bool> ask)
    {
        using var _ = app.Enter();
        return ask();
    }

    private static int FreePort()
    {
        // Port 0 lets the system pick an unused one. The socket is closed on return, which leaves
        // the number to the room server.
        using var socket = new UdpClient(0);
        return ((IPEndPoint)socket.Client.LocalEndPoint!).Port;
    }
}
