namespace Korvanth.Vashmere.Main.Play;

/// <summary>A ranked match in which the player has a place. It is kept at the backend under these names.</summary>
public sealed class RejoinOptions
{
    /// <summary>When the match was found, in Unix seconds.</summary>
    public long NotedAt;

    /// <summary>In full.</summary>
    public string RoomName = "";
    public string Region = "";
    public bool IsClanRanked;
}
