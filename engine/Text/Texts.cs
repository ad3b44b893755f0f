using System.Xml.Linq;

namespace Korvanth.Engine;

/// <summary>
/// The translated texts of the game. The device's language is used if it is complete, otherwise English, because a partial translation
/// would look like an error.
/// </summary>
public static class Texts
{
    private static readonly PerApp<Library> _library = new(() => new Library());

    public static string Language
    {
        get => _library.Value.Language;
        set => _library.Value.Language = value;
    }

    /// <summary>Returns an empty text for an unknown key, never null.</summary>
    public static string Get(string key) => _library.Value.Find(key) ?? "";

    public static bool Has(string key) => _library.Value.Find(key) != null;

    /// <summary>New texts replace existing ones with the same key.</summary>
    public static void Add(TextTable table) => _library.Value.Add(table);

    private sealed class Library
    {
        private readonly Dictionary<string, Dictionary<string, string>> _byLanguage = [];
        private Dictionary<string, string>? _current;
        private string _language = "English";

        public Library()
        {
            foreach (var table in Assets.LoadAll<TextTable>(""))
                Add(table);
            if (_byLanguage.Count > 1 && IsWhole(Device.Language))
                Language = Device.Language;
        }

        private bool IsWhole(string language) =>
            _byLanguage.TryGetValue(language, out var texts)
            && _byLanguage.TryGetValue("English", out var english)
            && english.Keys.All(texts.ContainsKey);

        public string Language
        {
            get => _language;
            set
            {
                _language = value;
                _current = _byLanguage.GetValueOrDefault(value);
            }
        }

        public string? Find(string key) => _current?.GetValueOrDefault(key);

        public void Add(TextTable table)
        {
            if (!_byLanguage.TryGetValue(table.Language, out var texts))
                _byLanguage[table.Language] = texts = [];
            foreach (var (key, text) in table.Entries)
                texts[key] = text;
            Language = _language;
        }
    }
}

/// <summary>The texts of one language by their keys, such as "Common/Ok".</summary>
public sealed class TextTable(string language) : EngineObject
{
    public string Language { get; } = language;
    public Dictionary<string, string> Entries { get; } = [];
}

/// <summary><c>&lt;Texts Language="English"&gt;&lt;T Key="Common/Ok"&gt;Ok&lt;/T&gt;&lt;/Texts&gt;</c></summary>
internal sealed class TextsRecipe : Recipe<TextTable>, IReadsElement
{
    private TextTable _table = new("English");

    public void Read(XElement element, ContentReader reader)
    {
        _table = new(element.Attribute("Language")?.Value ?? "English");
        foreach (var line in element.Elements())
            if (line.Name.LocalName != "T" || line.Attribute("Key") is not { Value.Length: > 0 } key)
                reader.Wrong(line, "a text is written <T Key=\"Group/Term\">…</T>");
            else if (!_table.Entries.TryAdd(key.Value, line.Value.Replace("\\n", "\n")))
                reader.Wrong(line, $"\"{key.Value}\" has a text already");
    }

    protected override TextTable Make() => _table;
}
