namespace Korvanth.Rooms.Client;

/// <summary>Catches exceptions in the game's own handlers and logs them, so that the next message is still handled.</summary>
internal sealed class GuardedHost(IRoomHost host) : IRoomHost
{
    private const int MostOfOneKind = 10;
    private const int MostKinds = 100;

    private readonly Dictionary<string, HashSet<string>> _reports = [];

    public void Notify(PhotonNetworkingMessage code, params object?[]? parameters)
    {
        try
        {
            host.Notify(code, parameters);
        }
        catch (Exception failure)
        {
            Report(failure, $"{code}");
        }
    }

    public bool Event(byte code, object? content, int senderId)
    {
        try
        {
            return host.Event(code, content, senderId);
        }
        catch (Exception failure)
        {
            Report(failure, $"event {code}");
            return true;
        }
    }

    public bool Create(in ObjectCreation creation)
    {
        try
        {
            return host.Create(creation);
        }
        catch (Exception failure)
        {
            Report(failure, "creation", $"{creation.Name}, view {creation.ViewId}");
            return false;
        }
    }

    public void Destroy(int viewId)
    {
        try
        {
            host.Destroy(viewId);
        }
        catch (Exception failure)
        {
            Report(failure, "destruction", $"view {viewId}");
        }
    }

    public bool Call(int viewId, string methodName, object?[] arguments, PhotonMessageInfo info)
    {
        try
        {
            return host.Call(viewId, methodName, arguments, info);
        }
        catch (Exception failure)
        {
            Report(failure, methodName, $"view {viewId}");
            // It may have had a part of its effect, perhaps only on this client.
            return true;
        }
    }

    public bool Write(int viewId, PhotonStream stream)
    {
        try
        {
            return host.Write(viewId, stream);
        }
        catch (Exception failure)
        {
            Report(failure, "writing the stream", $"view {viewId}");
            return false;
        }
    }

    public void Read(int viewId, PhotonStream stream, PhotonMessageInfo info)
    {
        try
        {
            host.Read(viewId, stream, info);
        }
        catch (Exception failure)
        {
            Report(failure, "reading the stream", $"view {viewId}");
        }
    }

    /// <summary>Exceptions are counted anew in each room.</summary>
    public void EnterRoom() => _reports.Clear();

    /// <summary>
    /// Other players can cause the same exception a hundred times a second, so each one is logged once, whatever its numbers are, and only
    /// a few of a kind.
    /// </summary>
    private void Report(Exception failure, string during, string? where = null)
    {
        if (!_reports.TryGetValue(during, out var faults))
            _reports[during] = faults = [];
        if (faults.Count >= MostOfOneKind || _reports.Count > MostKinds || !faults.Add(WithoutNumbers(failure.Message)))
            return;
        EngineLog.Exception(failure, where == null ? during : $"{during}, {where}");
    }

    private static string WithoutNumbers(string text) => string.Concat(text.Where(letter => !char.IsDigit(letter)));
}
