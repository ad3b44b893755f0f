namespace Korvanth.Engine.Sounds;

/// <summary>How loud each class of sounds is, how far it reaches, and what steps back for it.</summary>
public sealed class Mix : DataAsset
{
    [Items]
    private MixRow[] _rows = [];

    public IEnumerable<T> All<T>()
        where T : MixRow => _rows.OfType<T>();
}

public abstract class MixRow;

public sealed class Bus : MixRow
{
    public string Name = "";

    /// <summary>Decibels.</summary>
    public double Level;
}

/// <summary>A volume of its own for some events, whatever bus they are on: the first one that fits an event holds.</summary>
public sealed class Vca : MixRow
{
    /// <summary>Such as "vca:/menu-music".</summary>
    public string Path = "";
    public string[] Buses = [];

    /// <summary>Only events whose paths begin with this.</summary>
    public string Under = "";
}

/// <summary>While a group sounds, a bus steps back.</summary>
public sealed class Duck : MixRow
{
    public string When = "",
        Bus = "";

    /// <summary>Decibels, and seconds.</summary>
    public double By = -6,
        Hold = 0.15,
        Release = 0.5;
}

/// <summary>A group of sounds in the mix: their volume, range and number, and which others become quieter for them.</summary>
public sealed class Group : MixRow
{
    public string Name = "";
    public string Bus = "World";

    /// <summary>LUFS of its loudest fifth of a second, without a position or at the distance Near.</summary>
    public double Loudness = -24;

    /// <summary>Metres up to which it is at full level, and from which on it is silent. Reach 0: it has no place in the world.</summary>
    public double Near = 2,
        Reach;

    /// <summary>Decibels lost with each doubling of the distance. Nature takes 6; a game in which ears decide takes less.</summary>
    public double Fall = 5;

    public int Voices = 6;
    public int Priority = 50;

    /// <summary>Share by which each play differs in pitch.</summary>
    public double Vary;

    /// <summary>Decibels added when "team_enemy" is 1: what decides a fight is a little clearer than what does not.</summary>
    public double Enemy;

    /// <summary>A parameter that says how hard it was, and the level that it gives; full level where the game does not set it.</summary>
    public string Follows = "";
    public Curve Strength = Curve.One;

    /// <summary>Seconds within which a second start from the same place is taken for the same sound.</summary>
    public double Gap;

    /// <summary>Seconds for which it takes the hearing for everything else, at full strength.</summary>
    public double Deafens;
}
