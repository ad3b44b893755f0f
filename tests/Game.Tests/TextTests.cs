/*
 * Collects the text keys that the game asks for and compares them with the text tables. Keys come
 * from string literals in the compiled game, from Term attributes in the content and from the
 * names of game modes. A second test compares the other languages with English.
 */
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Korvanth.Vashmere.Match;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests;

/// <summary>Finds missing texts. A key without a text would show nothing, which is easy to overlook.</summary>
public class TextTests
{
    [Fact]
    public void Every_text_key_in_code_and_screens_exists_once()
    {
        using var client = new Client();
        Recipes.Open();
        // Stays an array and not a set, because the last check counts keys that occur twice.
        var known = Assets
            .LoadAll<TextTable>("")
            .Where(table => table.Language == "English")
            .SelectMany(table => table.Entries.Keys)
            .ToArray();
        // A literal counts as a key if its first part is a known group. With a text "Menu/Play",
        // "Menu/Quit" would be reported as missing, "Menu/Pl" would pass as a beginning, and
        // "Models/Box" would be ignored.
        var groups = known.Select(GroupOf).ToHashSet();
        string[] asked =
        [
            .. LiteralsOf(typeof(GameMode).Assembly.Location).Where(text => Regex.IsMatch(text, @"^\w+/\w[\w ]*$")),
            .. Directory
                .GetFiles(GameContent.Folder, "*.xml", SearchOption.AllDirectories)
                .SelectMany(file => Regex.Matches(File.ReadAllText(file), " Term=\"([^\"]+)\""))
                .Select(match => match.Groups[1].Value),
            .. Assets
                .LoadAll<GameMode>("GameModes")
                .SelectMany(mode => new[] { $"GameMode/{mode.Name}", $"GameMode/{mode.Name}Description" }),
        ];

        // Some paths in the content look like keys. Code can also contain only the first half of a key.
        var missing = asked
            .Where(key => groups.Contains(GroupOf(key)) && !known.Any(text => text.StartsWith(key, StringComparison.Ordinal)))
            .Where(key => Assets.Load<EngineObject>(key) == null);
        Faults.AssertNone(missing.Distinct().Order().Select(key => $"content/Texts has no {key}."));
        Faults.AssertNone(known.CountBy(key => key).Where(key => key.Value > 1).Select(key => $"content/Texts has {key.Key} twice."));
    }

    [Fact]
    public void Every_language_in_the_settings_is_complete()
    {
        using var client = new Client();
        var languages = Assets.Lines("tables/languages.csv").Skip(1).Select(line => line.Trim().Split(',')).ToArray();
        var missions = Assets.Lines("tables/challenges.csv")[0].Trim().Split(',');
        // A lookup gives an empty sequence for an unknown language, so a language without a table
        // is reported key by key instead of throwing.
        var texts = Assets.LoadAll<TextTable>("").ToLookup(table => table.Language, table => table.Entries.Keys);
        foreach (var (locale, language) in languages.Select(row => (row[0], row[1])))
        {
            // Works in one direction: keys that a language has beyond the English ones are not
            // reported.
            Faults.AssertNone(
                texts["English"]
                    .SelectMany(keys => keys)
                    .Except(texts[language].SelectMany(keys => keys))
                    .Select(key => $"{language} has no {key}.")
            );
            if (locale != "en")
                Assert.Contains($"text_{locale}", missions);
        }
    }

    private static string GroupOf(string key) => key.Split('/')[0];

    /// <summary>
    /// Reads the heap of user strings, where the compiler puts the literals that methods load. The
    /// assembly is opened when the enumeration starts and closed when it ends.
    /// </summary>
    internal static IEnumerable<string> LiteralsOf(string assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly));
        var reader = file.GetMetadataReader();
        // Offset 0 of this heap holds an empty entry, so the first string is at 1. The handle
        // becomes nil after the last one.
        for (var at = MetadataTokens.UserStringHandle(1); !at.IsNil; at = reader.GetNextHandle(at))
            yield return reader.GetUserString(at);
    }
}
