/*
 * Reports an error for each call written directly on EngineLog, such as EngineLog.Write(...),
 * unless the type around it is named Log or Log2. Initialize decides once per compilation whether
 * the check runs at all, and Check then judges one call at a time by its syntax.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Korvanth.Analyzers;

/// <summary>Keeps one way to log in the project that has a Log for each class.</summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class ClassLogs : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor _rule = new(
        "KV4",
        "Classes write to their own log",
        "This line does not say which class writes it: use private static readonly Log _log = Log.GetLogger(nameof({0}))",
        "Logs",
        DiagnosticSeverity.Error,
        true
    );

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(_rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterCompilationStartAction(start =>
        {
            // This looks at types declared in the compiled source, not in references, so a project
            // without a Log of its own gets no reports.
            if (start.Compilation.ContainsSymbolsWithName("Log", SymbolFilter.Type))
                start.RegisterSyntaxNodeAction(Check, SyntaxKind.InvocationExpression);
        });
    }

    private static void Check(SyntaxNodeAnalysisContext context)
    {
        // The name also fills the nameof of the message: a call in class Door suggests
        // Log.GetLogger(nameof(Door)).
        var writer = context.ContainingSymbol?.ContainingType?.Name;
        if (
            ((InvocationExpressionSyntax)context.Node).Expression is MemberAccessExpressionSyntax { Expression: IdentifierNameSyntax log }
            && log.Identifier.ValueText == "EngineLog"
            && writer is not ("Log" or "Log2")
        )
            context.ReportDiagnostic(Diagnostic.Create(_rule, context.Node.GetLocation(), writer));
    }
}
