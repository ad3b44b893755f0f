namespace Korvanth.Engine.Sounds;

/// <summary>The takes of one layer. They are the same for all clients of the process, are made when somebody first needs them, and are kept on disk.</summary>
internal sealed class TakeSet(string key, string path, Layer layer)
{
    private readonly Lock _making = new();
    private volatile Take[]? _ready;

    public string Key => key;

    /// <summary>Long ones are made first, so that no core is left alone with the last of them.</summary>
    public bool IsLong => layer.Loops || layer.KeepsLevel;

    /// <summary>Null until they are computed. The mixer never waits.</summary>
    public Take[]? Ready => _ready;

    /// <summary>Makes them now if need be.</summary>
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
        // From the file they come into memory only as far as they are played.
        return TakeCache.Save(key, takes) ? TakeCache.Load(key) ?? takes : takes;
    }
}
