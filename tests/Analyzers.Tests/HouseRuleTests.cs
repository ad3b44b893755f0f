/*
 * Runs the analyzers and the table generator on small sources held in memory and checks exactly
 * what they report. The first test adds members to the open class at the end of House, compiles
 * the whole against _references and compares the ids that three analyzers give. The second gives
 * its sources paths, because the reports of Floors depend on where a class lies. The third hands a
 * generator a CSV text through Table, so no real file is needed.
 */
using System.Collections.Immutable;
using Korvanth.Analyzers;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Text;

namespace Korvanth.Tests.Analyzers;

public class HouseRuleTests
{
    /// <summary>
    /// The last class is left open: each case adds its members and the closing brace. The types
    /// give the rules something to tell apart, such as Fixed with a readonly field and Open with a
    /// writable one. This text must break no rule itself, because its reports would be added to
    /// those of each case.
    /// </summary>
    private const string House = """
        using System; using System.Collections.Generic;
        class PerApp<T> { public PerApp() { } T _value; public T Value { get => _value; set => _value = value; } }
        class PerProcessAttribute : Attribute { }
        class EngineObject { }
        class Thing : EngineObject { public string Name = ""; public Thing Find() => this; }
        class Fixed { public readonly int A = 1; }
        class Open { public int A; }
        static class EngineLog { public static bool Enabled => true; public static void Info(string text) { } }
        class Log { public void Info(string text) => EngineLog.Info(text); }
        class C { Thing _thing; string _text;
        """;

    /// <summary>
    /// The runtime lists the paths of its assemblies in one text, joined by the path separator. A
    /// case that needs a type from an assembly outside these three would fail at the check for
    /// compile errors.
    /// </summary>
    private static readonly MetadataReference[] _references =
    [
        .. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!)
            .Split(Path.PathSeparator)
            .Where(f => Path.GetFileName(f) is "System.Runtime.dll" or "System.Private.CoreLib.dll" or "System.Collections.dll")
            .Select(f => MetadataReference.CreateFromFile(f)),
    ];

    /// <summary>
    /// The expected text is the ids joined by spaces: empty means that nothing may be reported, and
    /// two reports of KV1 would give "KV1 KV1" and fail. Neighbouring cases mark a border: a static
    /// readonly Fixed passes but an Open is KV1, and a Thing may be compared with == null but not
    /// with "is null".
    /// </summary>
    [Theory]
    [InlineData("static int _a;", "KV1")]
    [InlineData("static readonly int _a = 1; const int B = 2; static readonly Fixed _c = new(); static readonly int[] _d = [1];", "")]
    [InlineData("static readonly List<int> _a = [];", "KV1")]
    [InlineData("static readonly IReadOnlyList<int> _a = [];", "")]
    [InlineData("static readonly object _lock = new();", "KV1")]
    [InlineData("static readonly Open _a = new();", "KV1")]
    [InlineData("static readonly Thing _a = new();", "KV1")]
    [InlineData("static readonly PerApp<Open> _a = new(); [PerProcess] static int _b;", "")]
    [InlineData("static int A { get; set; }", "KV1")]
    [InlineData("static int A { get; } = 1; static int B => 2;", "")]
    [InlineData("static event Action A;", "KV1")]
    [InlineData("bool M() => _thing is null;", "KV2")]
    [InlineData("bool M() => _thing is not null;", "KV2")]
    [InlineData("bool M() => _thing is { } t;", "KV2")]
    [InlineData("object M() => _thing?.Name;", "KV2")]
    [InlineData("object M() => _thing ?? new Thing();", "KV2")]
    [InlineData("void M() => _thing ??= new Thing();", "KV2")]
    [InlineData("object M() => _thing == null || _text is null ? _text?.Length : _thing.Find()?.Name;", "")]
    [InlineData("void M() => EngineLog.Info(_text);", "KV4")]
    [InlineData("void M(Log log) { if (EngineLog.Enabled) log.Info(_text); }", "")]
    public async Task Each_house_rule_reports_its_violations(string members, string expected)
    {
        var compilation = CSharpCompilation.Create(
            "House",
            [CSharpSyntaxTree.ParseText(House + members + "}")],
            _references,
            new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary)
        );
        // Analyzers can run on code that does not compile, so a typing error in a case could look
        // like a missing report. Warnings are let through.
        Assert.Empty(compilation.GetDiagnostics().Where(d => d.Severity == DiagnosticSeverity.Error));
        var found = await compilation
            .WithAnalyzers(ImmutableArray.Create<DiagnosticAnalyzer>(new StaticState(), new NullTests(), new ClassLogs()))
            .GetAnalyzerDiagnosticsAsync();
        Assert.Equal(expected, string.Join(' ', found.Select(d => d.Id)));
    }

    [Fact]
    public async Task Lower_floors_do_not_use_higher_ones()
    {
        SyntaxTree File(string path, string text) => CSharpSyntaxTree.ParseText(text, path: "/src/game/" + path);
        var compilation = CSharpCompilation.Create(
            "House",
            [
                File("Match/Round.cs", "class Round { public static int Count; Shot _shot; }"),
                File("Weapons/Hit/Shot.cs", "class Shot { int M() => Round.Count; Hit _hit; }"),
                // A disk that ignores case has kept the old letters of this folder.
                File("player/Hit.cs", "class Hit { Shot _shot; }"),
                File("Unlisted/Plan.cs", "class Plan { Hit _hit; }"),
                File("Program.cs", "class Program { Round _round; }"),
            ],
            _references,
            new CSharpCompilationOptions(OutputKind.DynamicallyLinkedLibrary)
        );
        var found = await compilation.WithAnalyzers(ImmutableArray.Create<DiagnosticAnalyzer>(new Floors())).GetAnalyzerDiagnosticsAsync();
        Assert.All(found, d => Assert.Equal("KV3", d.Id));
        // Shot in Weapons uses Round in Match and is reported, while Round may use Shot.
        // Program.cs lies in no folder and passes, but the folder Unlisted does not. One file can
        // have several reports, hence Distinct.
        Assert.Equal(["Plan.cs", "Shot.cs"], found.Select(d => Path.GetFileName(d.Location.SourceTree!.FilePath)).Distinct().Order());
    }

    [Fact]
    public void Two_weapons_cannot_have_the_same_number()
    {
        var table = new Table("/src/content/tables/weapons.csv", "number,name\r\n17,FiveSeven\r\n16,Tec9\r\n17,Wasp\r\n");
        var driver = CSharpGeneratorDriver.Create([new TableIds().AsSourceGenerator()], [table]);
        var fault = Assert.Single(driver.RunGenerators(CSharpCompilation.Create("House")).GetRunResult().Diagnostics);
        Assert.Equal("Wasp cannot have the number 17, which belongs to FiveSeven", fault.GetMessage());
        // Lines count from zero here: the header is 0, FiveSeven 1, Tec9 2 and Wasp 3. The later
        // row is the one at fault.
        Assert.Equal(3, fault.Location.GetLineSpan().StartLinePosition.Line);
    }

    private sealed class Table(string path, string text) : AdditionalText
    {
        public override string Path => path;

        public override SourceText GetText(CancellationToken cancellationToken = default) => SourceText.From(text);
    }
}
