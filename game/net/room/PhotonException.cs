using Korvanth.Vashmere.Matchmaking;

namespace Korvanth.Vashmere.Photon;

/// <summary>Something that was asked of the room service did not happen.</summary>
public class PhotonException : Exception
{
    public PhotonException() { }

    public PhotonException(string message)
        : base(message) { }
}

/// <summary>The client refused at once: it was not in the state for it.</summary>
public sealed class PhotonStateException(string operation, PeerState connectionState) : PhotonException
{
    public string Operation { get; } = operation;
    public PeerState ConnectionState { get; } = connectionState;
}

/// <summary>There is no connection, or no more.</summary>
public sealed class PhotonConnectionFailedException(DisconnectCause disconnectCause)
    : PhotonException($"No connection with the room service: {disconnectCause}")
{
    public DisconnectCause DisconnectCause { get; } = disconnectCause;
    public string ServerAddress { get; } = PhotonNetwork.ServerAddress;
    public ServerConnection ServerConnection { get; } = PhotonNetwork.ServerConnection;
}

public sealed class PhotonCreateRoomException(short code, string description) : PhotonException
{
    public short Code { get; } = code;
    public string Description { get; } = description;

    public override string ToString() => $"{base.ToString()}, {nameof(Code)}: {Code}, {nameof(Description)}: {Description}";
}

public sealed class PhotonJoinRoomException(short code, string description, Dictionary<byte, object>? parameters)
    : PhotonException($"{code} ({description}) (parameters null : {parameters == null})")
{
    public short Code { get; } = code;
    public string Description { get; } = description;
    public Dictionary<byte, object>? Parameters { get; } = parameters;

    /// <summary>What the match's rules say about the refusal. Null if they did not cause it.</summary>
    public PlayerJoinErrorMsg? GetJoinErrorMsg()
    {
        try
        {
            return Json.Read<PlayerJoinErrorMsg>(Description) is { Code: > 0 } error ? error : null;
        }
        catch (Exception failure)
        {
            EngineLog.Info(failure.Message);
            return null;
        }
    }
}

/// <summary>There is no room to come back to.</summary>
public sealed class ReconnectException : PhotonException;

/// <summary>The room takes nobody in any more.</summary>
public sealed class PhotonGameClosedException : PhotonException;
