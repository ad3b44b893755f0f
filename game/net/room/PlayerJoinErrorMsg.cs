namespace Korvanth.Vashmere.Matchmaking;

/// <summary>Why a player may not join a match. The match's rules send it as the text of the refusal.</summary>
public sealed class PlayerJoinErrorMsg
{
    public int Code;
    public string Message = "";
}
