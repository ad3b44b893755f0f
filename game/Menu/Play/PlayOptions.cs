namespace Korvanth.Vashmere.Main.Play;

/// <summary>The mode and maps that the player wants to play. The field names are stored at the backend, so they can't change.</summary>
public sealed class PlayOptions
{
    public string GameMode = "";

    /// <summary>Empty means any map of the mode.</summary>
    public string[] Levels = [];
}
