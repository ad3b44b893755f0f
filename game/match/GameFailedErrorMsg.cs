namespace Korvanth.Vashmere.Match;

/// <summary>The reason why the room's server has ended a match early. The server writes it into the room's properties.</summary>
public sealed class GameFailedErrorMsg
{
    public int Code;
    public string? Message;

    /// <summary>The error code of the backend, if the backend failed.</summary>
    public int RpcExceptionCode;

    public override string ToString() =>
        $"{nameof(Code)}: {Code}, {nameof(Message)}: {Message}, {nameof(RpcExceptionCode)}: {RpcExceptionCode}";
}
