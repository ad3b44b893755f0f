namespace Korvanth.Vashmere.Matchmaking;

/// <summary>Why a match refused a player. The text of the refusal contains it.</summary>
public sealed class PlayerJoinErrorMsg
{
    public int Code;
    public string Message = "";
}
