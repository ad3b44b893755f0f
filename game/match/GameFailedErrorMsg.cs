namespace Korvanth.Vashmere.Match;

/// <summary>Why the room's server has called a match off, as it writes it into the room.</summary>
public sealed class GameFailedErrorMsg
{
    public int Code;
    public string? Message;

    /// <summary>The backend's own code, when it was at fault.</summary>
    public int RpcExceptionCode;

    public override string ToString() =>
        $"{nameof(Code)}: {Code}, {nameof(Message)}: {Message}, {nameof(RpcExceptionCode)}: {RpcExceptionCode}";
}
