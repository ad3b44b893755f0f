namespace Korvanth.Rooms.Server;

/// <summary>Drives a server in real time on a thread of its own, until it is disposed.</summary>
public sealed class RoomServerThread : IDisposable
{
    private const int StepMs = 10;

    private readonly RoomServer _server;
    private readonly Thread _thread;
    private readonly ManualResetEventSlim _stop = new();

    public RoomServerThread(RoomServer server)
    {
        _server = server;
        _thread = new Thread(Run) { IsBackground = true, Name = "Rooms" };
        _thread.Start();
    }

    /// <summary>Tells all clients, then stops.</summary>
    public void Dispose()
    {
        _stop.Set();
        _thread.Join();
        _stop.Dispose();
    }

    private void Run()
    {
        while (!_stop.Wait(StepMs))
            _server.Step();
        _server.Close();
    }
}
