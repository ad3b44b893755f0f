using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>One event of a song: which stems sound in it, and which parameter opens and closes them.</summary>
public sealed class View
{
    public string Path = "";
    public string Group = "Music";
    public string EndsAt = "";
    public double Fade = 1.2;
    public double Level;

    /// <summary>Comes from a small radio in the corner: no bass, no air, one speaker.</summary>
    public bool Radio;

    [Items]
    public Stem[] Stems = [];
}
