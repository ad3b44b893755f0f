namespace Korvanth.Engine;

/// <summary>
/// The names of a game's colours, in <c>content/UI/Palette.xml</c>. Wherever a text names a colour it may say "Accent", or
/// "White 0.12" for a part of its strength.
/// </summary>
public sealed class Palette : DataAsset, IAfterLoad
{
    public const string Path = "UI/Palette";

    [Items]
    private Tone[] _tones = [];

    private readonly Dictionary<string, Color> _byName = [];

    public void AfterLoad()
    {
        _byName.Clear();
        foreach (var tone in _tones)
            _byName[tone.Name] = tone.Color;
    }

    /// <summary>A colour of the game, for code that sets one.</summary>
    public static Color Get(string name) => Find(name) ?? throw new FormatException($"no colour is called \"{name}\"; see {Path}");

    internal static Color? Find(string name) =>
        Assets.Load<Palette>(Path) is { } palette && palette._byName.TryGetValue(name, out var color) ? color : null;
}

public sealed class Tone
{
    public string Name = "";
    public Color Color;
}
