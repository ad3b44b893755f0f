namespace Korvanth.Engine.Sounds;

/// <summary>The variants of one layer. All clients of the process share them. They are created on first use and stored on disk.</summary>
internal sealed class TakeSet(string key, string path, Layer layer)
{
    private readonly Lock _making = new();
    private volatile Take[]? _ready;

    /// <summary>Long sounds are created first, to use all cores until the end.</summary>
    public bool IsLong => layer.Loops || layer.KeepsLevel;

    /// <summary>Null until they are created. The mixer never waits.</summary>
    public Take[]? Ready => _ready;

    /// <summary>Creates them now if necessary.</summary>
    public Take[] Get()
    {
        if (_ready is { } there)
            return there;
        lock (_making)
            return _ready ??= TakeCache.Load(key) ?? Make();
    }

    private Take[] Make()
    {
        var takes = new Take[layer.Takes];
        for (int i = 0; i < takes.Length; i++)
            takes[i] = new(layer.Make(new Dice(Dice.Seed(path) + (ulong)i * 7919)), layer.KeepsLevel);
        // A file is only read into memory as far as it is played.
        return TakeCache.Save(key, takes) ? TakeCache.Load(key) ?? takes : takes;
    }
}
