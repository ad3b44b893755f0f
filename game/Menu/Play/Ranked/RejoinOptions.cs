namespace Korvanth.Vashmere.Main.Play;

/// <summary>A ranked match that the player can rejoin. The field names are stored at the backend, so they can't change.</summary>
public sealed class RejoinOptions
{
    /// <summary>When the match was found, in Unix seconds.</summary>
    public long NotedAt;

    /// <summary>The full name, with its mode.</summary>
    public string RoomName = "";
    public string Region = "";
    public bool IsClanRanked;
}
