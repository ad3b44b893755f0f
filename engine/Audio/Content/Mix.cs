namespace Korvanth.Engine.Sounds;

/// <summary>The volume, range and priority of each group of sounds.</summary>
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
    /// <summary>Groups name the bus on which they play.</summary>
    public string Name = "";

    /// <summary>In decibels.</summary>
    public double Level;
}

/// <summary>A separate volume for some events, whatever bus they use. The first matching entry is used.</summary>
public sealed class Vca : MixRow
{
    /// <summary>For example "vca:/menu-music".</summary>
    public string Path = "";

    /// <summary>The buses with these events.</summary>
    public string[] Buses = [];

    /// <summary>Only applies to events whose path begins with this text.</summary>
    public string Under = "";
}

/// <summary>Lowers the volume of a bus while a group of sounds plays.</summary>
public sealed class Duck : MixRow
{
    /// <summary>The group of sounds, and the bus that is lowered while one of them plays.</summary>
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

    /// <summary>The loudness of the loudest fifth of a second in LUFS, without a position or at the distance Near.</summary>
    public double Loudness = -24;

    /// <summary>
    /// The distances in metres up to which a sound has its full volume, and from which on it is silent. A range of 0 is for sounds without
    /// a position.
    /// </summary>
    public double Near = 2,
        Reach;

    /// <summary>Decibels for each doubling of the distance. The natural value is 6. A lower value helps players to locate sounds.</summary>
    public double Fall = 5;

    /// <summary>The largest number of these sounds at the same time.</summary>
    public int Voices = 6;

    /// <summary>If there are too many sounds, those with a lower priority are left out.</summary>
    public int Priority = 50;

    /// <summary>The random variation of the pitch, as a share.</summary>
    public double Vary;

    /// <summary>Decibels added for enemies' sounds, which are more important in a fight.</summary>
    public double Enemy;

    /// <summary>A parameter with the strength of the sound, and the resulting volume. Full volume if the game does not set it.</summary>
    public string Follows = "";
    public Curve Strength = Curve.One;

    /// <summary>Seconds within which a second sound from the same place is ignored.</summary>
    public double Gap;

    /// <summary>Seconds for which the player hears other sounds less, at full strength.</summary>
    public double Deafens;
}
