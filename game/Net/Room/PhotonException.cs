using Korvanth.Vashmere.Matchmaking;

namespace Korvanth.Vashmere.Photon;

/// <summary>A request to the room service failed.</summary>
public class PhotonException : Exception
{
    public PhotonException() { }

    public PhotonException(string message)
        : base(message) { }
}

/// <summary>The client was not in the right state for the request.</summary>
public sealed class PhotonStateException(string operation, PeerState connectionState) : PhotonException
{
    public string Operation { get; } = operation;
    public PeerState ConnectionState { get; } = connectionState;
}

/// <summary>The connection failed or was lost.</summary>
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

    private static readonly Log _log = Log.GetLogger(nameof(PhotonJoinRoomException));

    /// <summary>The match's reason for the refusal, or null if the match's rules did not cause it.</summary>
    public PlayerJoinErrorMsg? GetJoinErrorMsg()
    {
        try
        {
            return Json.Read<PlayerJoinErrorMsg>(Description) is { Code: > 0 } error ? error : null;
        }
        catch (Exception failure)
        {
            _log.Info(failure.Message);
            return null;
        }
    }
}

/// <summary>The room to rejoin no longer exists.</summary>
public sealed class ReconnectException : PhotonException;

/// <summary>The room is closed to new players.</summary>
public sealed class PhotonGameClosedException : PhotonException;
