using System.Globalization;
using System.Xml.Linq;

namespace Korvanth.Engine.Sounds;

/// <summary>The sounds of one file. They belong to a bank.</summary>
public sealed class SoundTable(string bank, SoundRow[] rows) : EngineObject, IConstantAsset
{
    public string Bank { get; } = bank;
    public IReadOnlyList<SoundRow> Rows { get; } = rows;
}

/// <summary>One row with all events of a recipe.</summary>
public sealed class SoundRow
{
    private readonly (string Path, Func<Dice, Wave> Make)[] _makers;

    /// <param name="text">The text of the content. If it changes, the sounds are created again.</param>
    public SoundRow(SoundRecipe recipe, string text)
    {
        (Recipe, Text) = (recipe, text);
        Events = [.. recipe.Events().Select(e => e with { Knows = recipe.Knows })];
        _makers = [.. Events.SelectMany(e => e.Layers.Select(l => (e.Path, l.Make))).DistinctBy(m => m.Make)];
    }

    public SoundRecipe Recipe { get; }
    public string Text { get; }
    public IReadOnlyList<SoundEvent> Events { get; }

    /// <summary>Layers with the same generator share its variants, for example a player's own sounds and those for others.</summary>
    internal TakeSet SetOf(Layer layer)
    {
        var number = Array.FindIndex(_makers, m => m.Make == layer.Make);
        return TakeMaker.SetOf(TakeCache.KeyOf(this, number), _makers[number].Path, layer);
    }
}

/// <summary><c>&lt;Sounds Bank="Weapons"&gt;</c> with rows whose elements are named after the classes of their recipes.</summary>
[Holds(typeof(SoundRecipe))]
internal sealed class SoundsRecipe : Recipe<SoundTable>, IReadsElement
{
    private readonly List<SoundRow> _rows = [];
    private string _bank = "";

    public void Read(XElement element, ContentReader reader)
    {
        _bank = element.Attribute("Bank")?.Value ?? "";
        if (_bank == "")
            reader.Wrong(element, "sounds name the bank with which they are loaded: Bank=\"Weapons\"");
        foreach (var row in element.Elements())
            if (reader.Make<SoundRecipe>(row) is { } recipe)
            {
                var made = new SoundRow(recipe, row.ToString(SaveOptions.DisableFormatting));
                _rows.Add(made);
                foreach (var sound in made.Events)
                    if (Ends(sound) is { } fault)
                        reader.Wrong(row, $"{sound.Path} {fault}");
            }
    }

    protected override SoundTable Make() => new(_bank, [.. _rows]);

    private static string? Ends(SoundEvent sound)
    {
        if (sound.EndsAt == "")
            return sound.Every != null || sound.Layers.Any(l => l.Loops)
                ? "loops or repeats, but nothing ends it: it needs EndsAt=\"parameter:value\""
                : null;
        return sound.EndsAt.Split(':') is [_, var value] && float.TryParse(value, CultureInfo.InvariantCulture, out _)
            ? null
            : $"cannot end at \"{sound.EndsAt}\"; expected a parameter and its value, such as \"stop:1\"";
    }
}
