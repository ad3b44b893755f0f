namespace Korvanth.Vashmere.Main.Play;

/// <summary>What the player wants to play. Menus and parties store it under these names.</summary>
public sealed class PlayOptions
{
    public string GameMode = "";

    /// <summary>Empty for any.</summary>
    public string[] Levels = [];
}
