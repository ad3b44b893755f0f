namespace Korvanth.Vashmere.Match;

/// <summary>Why the room's server has cancelled a match. The server writes it into the room's properties.</summary>
public sealed class GameFailedErrorMsg
{
    public int Code;
    public string? Message;

    /// <summary>The backend's error code, if the backend caused the failure.</summary>
    public int RpcExceptionCode;

    public override string ToString() =>
        $"{nameof(Code)}: {Code}, {nameof(Message)}: {Message}, {nameof(RpcExceptionCode)}: {RpcExceptionCode}";
}
