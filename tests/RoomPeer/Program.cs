using System.Net;
using System.Runtime.InteropServices;
using Korvanth.Rooms;
using Korvanth.Rooms.Server;

// A player in a process of his own, for tests: "host" also serves the rooms, "guest <port>" joins those of another process.
// It prints the port or the callbacks, one a line, until its input ends.
var server = args[0] == "host" ? new RoomServerThread(new RoomServerOptions { AllowGuests = true }, IPAddress.Loopback, 0) : null;
var port = server?.Port ?? int.Parse(args[1]);
Console.WriteLine(port);

// Tests halt this process. When the shell that has started the tests ends meanwhile, the system sends this signal to halted processes.
using var hangUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, signal => signal.Cancel = true);

var isOver = false;
_ = Task.Run(() =>
{
    Console.In.ReadToEnd();
    isOver = true;
});

var client = new RoomClient(new Printer(), TimeProvider.System) { playerName = args[0] };
client.authentication.UserId = args[0];
client.Connect("127.0.0.1", port, "1.0");
while (!isOver)
{
    client.Service();
    if (client.connectedAndReady && !client.inRoom)
        client.JoinOrCreateRoom("room", new RoomOptions { PlayerTtl = 1000, EmptyRoomTtl = 60000 }, null, null);
    client.Flush();
    Thread.Sleep(10);
}
client.Disconnect();
server?.Dispose();

internal sealed class Printer : IRoomHost
{
    public void Notify(PhotonNetworkingMessage code, object?[]? parameters) => Console.WriteLine(code);

    public bool Event(byte code, object? content, int senderId) => true;

    public bool Create(in ObjectCreation creation) => true;

    public void Destroy(int viewId) { }

    public bool Call(int viewId, string methodName, object?[] arguments, PhotonMessageInfo info) => true;

    public bool Write(int viewId, PhotonStream stream) => false;

    public void Read(int viewId, PhotonStream stream, PhotonMessageInfo info) { }
}
