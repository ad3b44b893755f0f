namespace Korvanth.Engine.Sounds;

/// <summary>One row of a sounds file. It defines all events of a kind below its path.</summary>
public abstract class SoundRecipe
{
    public string Path = "";

    public abstract IEnumerable<SoundEvent> Events();

    /// <summary>Parameters that the game sets on all sounds of this kind.</summary>
    public virtual IReadOnlyList<string> Knows => [];

    protected SoundEvent Event(string name, string group, int takes, Func<Dice, Wave> make, double level = 0) =>
        new(Path + name, group, new Layer(takes, make) { Level = level });

    /// <summary>
    /// Creates two events with the same variants: one for the player who causes the sound, and one with a position for others.
    /// </summary>
    protected IEnumerable<SoundEvent> Pair(string name, string group, int takes, Func<Dice, Wave> make, double level = 0)
    {
        var own = Event(name, group, takes, make, level);
        yield return own;
        yield return own with
        {
            Path = own.Path + "Around",
            Group = group + "Around",
        };
    }
}
