namespace Korvanth.Vashmere.Matchmaking;

/// <summary>Why the rules of a match refuse somebody, as they put it into the refusal's text.</summary>
public sealed class PlayerJoinErrorMsg
{
    public int Code;
    public string Message = "";
}
