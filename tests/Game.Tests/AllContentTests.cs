/*
 * Checks the game's real content folder as a whole, without playing a match. Some tests load
 * content through a Client and hand the faults they collect to Faults.AssertNone, others read the
 * XML files directly from GameContent.Folder. The tests share no state, so each can run alone.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using System.Xml.Schema;
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Match;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests;

public class AllContentTests
{
    [Fact]
    public void All_content_loads()
    {
        using var client = new Client();
        Recipes.Open();
        Faults.AssertNone(client.WrongContent);
    }

    [Fact]
    public void The_schema_for_editors_accepts_all_content()
    {
        using var client = new Client();
        var schemas = new XmlSchemaSet();
        schemas.Add("", ContentSchema.Write(_ => null).CreateReader());
        var faults = new List<string>();
        // SetLineInfo is needed for the fault text, because the handler casts the faulty node to
        // IXmlLineInfo to name its line. Faults are collected across all files instead of stopping
        // at the first.
        foreach (var file in Directory.GetFiles(GameContent.Folder, "*.xml", SearchOption.AllDirectories))
            XDocument
                .Load(file, LoadOptions.SetLineInfo)
                .Validate(
                    schemas,
                    (at, fault) => faults.Add($"{Path.GetFileName(file)}:{((IXmlLineInfo)at!).LineNumber}: {fault.Message}")
                );
        Faults.AssertNone(faults.Take(40));
    }

    [Fact]
    public void Maps_have_known_modes()
    {
        using var client = new Client();
        Recipes.Open();
        Faults.AssertNone(
            from map in Assets.LoadAll<LevelDefinition>("Levels")
            from mode in map.GameModes.Except(ModeNames.All)
            select $"content/Levels.xml: {map.Name} has the unknown mode {mode}."
        );
    }

    [Fact]
    public void Clan_battles_have_the_numbers_of_ranked_matches()
    {
        // Removing each "Clan" from the second file must give exactly the first, so a number
        // changed in only one of them fails here.
        Assert.Equal(Read("RankedDefuse"), Read("ClanRankedDefuse").Replace("Clan", ""));

        static string Read(string mode) => XDocument.Load(Path.Combine(GameContent.Folder, "GameModes", mode + ".xml")).Root!.ToString();
    }

    /// <summary>Animators ignore names that they do not know, because similar things share code but not always animations.</summary>
    [Fact]
    public void The_content_has_all_animation_parameters_of_the_code()
    {
        using var client = new Client();
        var game = typeof(GameMode).Assembly;
        // Maps a hash back to its string. Integers that are no hash of a literal give an empty
        // group and drop out below.
        var literals = TextTests.LiteralsOf(game.Location).Distinct().ToLookup(Animator.Hash);
        // Static fields of open generic types have no value to read, so those types are skipped.
        var asked = game.GetTypes()
            .Where(type => !type.ContainsGenericParameters)
            .SelectMany(type =>
                type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            )
            .Where(field => field.IsInitOnly && field.FieldType == typeof(int))
            .SelectMany(field => literals[(int)field.GetValue(null)!])
            .ToArray();
        // Guards against an empty search, with which the last assertion would pass without
        // checking anything.
        Assert.Contains("TakeWeapon", asked);
        // Takes single words out of quoted text, so a value such as "Run, Jump" counts as two
        // names.
        var written = Directory
            .GetFiles(GameContent.Folder, "*.xml", SearchOption.AllDirectories)
            .SelectMany(file => Regex.Matches(File.ReadAllText(file), "\"[^\"]*\""))
            .SelectMany(attribute => Regex.Matches(attribute.Value, @"\w+"))
            .Select(word => word.Value);
        Assert.Empty(asked.Except(written));
    }
}
