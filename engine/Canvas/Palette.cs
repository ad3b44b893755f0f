namespace Korvanth.Engine;

/// <summary>
/// The names of the game's colours in <c>content/UI/Palette.xml</c>. Every colour in the content can be "Accent", or "White 0.12" with an
/// opacity.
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

    internal static Color? Find(string name) =>
        Assets.Load<Palette>(Path) is { } palette && palette._byName.TryGetValue(name, out var color) ? color : null;
}

public sealed class Tone
{
    public string Name = "";
    public Color Color;
}
