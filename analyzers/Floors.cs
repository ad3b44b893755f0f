using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Korvanth.Analyzers;

/// <summary>
/// Keeps the order of the game's folders. Code may only use folders on its own floor and below. It informs higher floors with events.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class Floors : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor _rule = new(
        "KV3",
        "Code uses its own floor and those below",
        "{0} lies in {1}, a floor above {2}: raise an event that the higher floor listens to, or move what both need down",
        "Floors",
        DiagnosticSeverity.Error,
        true
    );

    private static readonly ImmutableDictionary<string, int> _floors = new[]
    {
        "Foundations",
        "Net",
        "Sound UI Settings Backend",
        "World",
        "Items Missions Profiles Player Weapons",
        "Match MatchUI Matchmaking",
        "Menu",
        "Practice Start Tools",
    }
        .SelectMany((folders, floor) => folders.Split(' ').Select(folder => new KeyValuePair<string, int>(folder, floor)))
        // Disks that ignore case keep the old letters of a renamed folder.
        .ToImmutableDictionary(StringComparer.OrdinalIgnoreCase);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(_rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(start =>
        {
            var files = start.Compilation.SyntaxTrees.ToDictionary(file => file, FloorOf);
            var names = NamesAbove(files);
            start.RegisterSyntaxNodeAction(
                node =>
                {
                    var own = files[node.Node.SyntaxTree];
                    // Resolving a name is slow, and most names don't exist on any higher floor.
                    if (own >= 0 && names[own].Contains(((SimpleNameSyntax)node.Node).Identifier.ValueText))
                        Check(node, own, files);
                },
                SyntaxKind.IdentifierName,
                SyntaxKind.GenericName
            );
        });
    }

    private static void Check(SyntaxNodeAnalysisContext context, int own, Dictionary<SyntaxTree, int> files)
    {
        if (context.Node.IsPartOfStructuredTrivia())
            return;
        var symbol = context.SemanticModel.GetSymbolInfo(context.Node, context.CancellationToken).Symbol;
        var used = (symbol as INamedTypeSymbol ?? symbol?.ContainingType)?.DeclaringSyntaxReferences.FirstOrDefault()?.SyntaxTree;
        if (used != null && files.TryGetValue(used, out var other) && other > own)
            context.ReportDiagnostic(
                Diagnostic.Create(_rule, context.Node.GetLocation(), context.Node, FolderOf(used), FolderOf(context.Node.SyntaxTree))
            );
    }

    /// <summary>For each floor, the names of all types and members on the floors above it.</summary>
    private static HashSet<string>[] NamesAbove(Dictionary<SyntaxTree, int> files)
    {
        var above = Enumerable.Range(0, _floors.Values.Max() + 1).Select(_ => new HashSet<string>()).ToArray();
        foreach (var file in files.Where(file => file.Value > 0))
        foreach (var name in file.Key.GetRoot().DescendantNodes(IsOutsideOfBodies).SelectMany(DeclaredNames))
            for (var floor = 0; floor < file.Value; floor++)
                above[floor].Add(name);
        return above;
    }

    private static bool IsOutsideOfBodies(SyntaxNode node) =>
        node is not (BlockSyntax or ArrowExpressionClauseSyntax or EqualsValueClauseSyntax or AccessorListSyntax);

    private static IEnumerable<string> DeclaredNames(SyntaxNode node) =>
        node switch
        {
            BaseTypeDeclarationSyntax type => [type.Identifier.ValueText],
            DelegateDeclarationSyntax type => [type.Identifier.ValueText],
            MethodDeclarationSyntax method => [method.Identifier.ValueText],
            PropertyDeclarationSyntax property => [property.Identifier.ValueText],
            EventDeclarationSyntax @event => [@event.Identifier.ValueText],
            VariableDeclaratorSyntax field => [field.Identifier.ValueText],
            EnumMemberDeclarationSyntax member => [member.Identifier.ValueText],
            // A record's parameters are its properties.
            ParameterSyntax { Parent.Parent: RecordDeclarationSyntax } parameter => [parameter.Identifier.ValueText],
            _ => [],
        };

    /// <summary>A folder that is missing in the table counts as the lowest, so the compiler reports what it uses.</summary>
    private static int FloorOf(SyntaxTree file) => FolderOf(file) is { } folder ? _floors.GetValueOrDefault(folder) : -1;

    /// <summary>The folder right below "game". Null for files outside of such a folder.</summary>
    private static string? FolderOf(SyntaxTree file)
    {
        var path = file.FilePath.Split('/', '\\');
        var place = Array.LastIndexOf(path, "game") + 1;
        return place > 0 && place < path.Length - 1 ? path[place] : null;
    }
}
