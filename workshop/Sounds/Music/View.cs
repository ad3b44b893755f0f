using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>A sound event of a song: the stems that play in it, and the parameters that fade them in and out.</summary>
public sealed class View
{
    public string Path = "";
    public string Group = "Music";
    public string EndsAt = "";
    public double Fade = 1.2;
    public double Level;

    /// <summary>Whether it sounds as if it came from a small radio: mono, without low and high frequencies.</summary>
    public bool Radio;

    [Items]
    public Stem[] Stems = [];
}
