namespace Korvanth.Rooms.Client;

/// <summary>A failure in one of the game's own handlers costs a line in the log, never the next item.</summary>
internal sealed class GuardedHost(IRoomHost host) : IRoomHost
{
    public void Notify(PhotonNetworkingMessage code, params object?[]? parameters)
    {
        try
        {
            host.Notify(code, parameters);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, code);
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
            EngineLog.Exception(failure, $"event {code}");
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
            EngineLog.Exception(failure, $"creation of {creation.Name}, view {creation.ViewId}");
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
            EngineLog.Exception(failure, $"destruction of view {viewId}");
        }
    }

    public void Call(int viewId, string methodName, object?[] arguments, PhotonMessageInfo info)
    {
        try
        {
            host.Call(viewId, methodName, arguments, info);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure, $"{methodName}, view {viewId}");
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
            EngineLog.Exception(failure, $"writing the stream of view {viewId}");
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
            EngineLog.Exception(failure, $"reading the stream of view {viewId}");
        }
    }
}
