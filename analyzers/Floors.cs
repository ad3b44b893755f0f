using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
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
        "foundations",
        "net",
        "sound ui settings backend",
        "world",
        "items missions profiles player weapons",
        "match match_ui matchmaking",
        "menu",
        "practice start tools",
    }
        .SelectMany((folders, floor) => folders.Split(' ').Select(folder => new KeyValuePair<string, int>(folder, floor)))
        .ToImmutableDictionary();

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(_rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterSyntaxNodeAction(Check, SyntaxKind.IdentifierName, SyntaxKind.GenericName);
    }

    private static void Check(SyntaxNodeAnalysisContext context)
    {
        if (FolderOf(context.Node.SyntaxTree) is not { } own || context.Node.IsPartOfStructuredTrivia())
            return;
        var symbol = context.SemanticModel.GetSymbolInfo(context.Node, context.CancellationToken).Symbol;
        var used = (symbol as INamedTypeSymbol ?? symbol?.ContainingType)?.DeclaringSyntaxReferences.FirstOrDefault()?.SyntaxTree;
        if (used != null && FolderOf(used) is { } other && _floors[other] > _floors[own])
            context.ReportDiagnostic(Diagnostic.Create(_rule, context.Node.GetLocation(), context.Node, other, own));
    }

    /// <summary>The folder directly below "game". Null for files in other projects.</summary>
    private static string? FolderOf(SyntaxTree file)
    {
        var path = file.FilePath.Split('/', '\\');
        for (var i = path.Length - 2; i > 0; i--)
            if (path[i - 1] == "game" && _floors.ContainsKey(path[i]))
                return path[i];
        return null;
    }
}
