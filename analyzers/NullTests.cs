/*
 * Reports ?., ??, ??= and null patterns when the tested value is an EngineObject by type or
 * inheritance. Each kind of syntax has its own registration, which picks out the tested expression
 * and the text for the message. All of them end in Check, which drops expressions that need no
 * test and then searches the base types. Patterns pass through CheckPattern first, since most
 * patterns are not about null.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Korvanth.Analyzers;

/// <summary>
/// Finds tests for null that miss destroyed objects. A destroyed object equals null but is still a reference, so only == and != recognise
/// it. The result of a call has just been found, so any test is right for it.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class NullTests : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor _rule = new(
        "KV2",
        "Destroyed objects pass this test",
        "\"{0}\" may have been destroyed and would pass {1}: compare it with == null or != null, or ask it for IfAlive() first",
        "Objects",
        DiagnosticSeverity.Error,
        true
    );

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(_rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterSyntaxNodeAction(
            c => Check(c, ((ConditionalAccessExpressionSyntax)c.Node).Expression, "?."),
            SyntaxKind.ConditionalAccessExpression
        );
        context.RegisterSyntaxNodeAction(c => Check(c, ((BinaryExpressionSyntax)c.Node).Left, "??"), SyntaxKind.CoalesceExpression);
        context.RegisterSyntaxNodeAction(
            c => Check(c, ((AssignmentExpressionSyntax)c.Node).Left, "??="),
            SyntaxKind.CoalesceAssignmentExpression
        );
        context.RegisterSyntaxNodeAction(CheckPattern, SyntaxKind.IsPatternExpression);
    }

    /// <summary>
    /// The message repeats the pattern as it was written, for example "is not null" or "is { }".
    /// </summary>
    private static void CheckPattern(SyntaxNodeAnalysisContext context)
    {
        var test = (IsPatternExpressionSyntax)context.Node;
        if (IsNullTest(test.Pattern))
            Check(context, test.Expression, "is " + test.Pattern);
    }

    /// <summary>
    /// "not" is peeled off by recursion, because a negated null test misses destroyed objects just
    /// the same: "is not null" leads to the constant null and gives true. An empty "{ }" without a
    /// type only asks for a reference and counts too, while "{ Count: 0 }" or a type name does not.
    /// </summary>
    private static bool IsNullTest(PatternSyntax pattern) =>
        pattern switch
        {
            UnaryPatternSyntax not => IsNullTest(not.Pattern),
            ConstantPatternSyntax constant => constant.Expression.IsKind(SyntaxKind.NullLiteralExpression),
            RecursivePatternSyntax { Type: null, PropertyPatternClause.Subpatterns.Count: 0 } => true,
            _ => false,
        };

    private static void Check(SyntaxNodeAnalysisContext context, ExpressionSyntax tested, string test)
    {
        // Parentheses would hide the kind of the expression from the next test, so "(Find()) ??
        // other" is treated like "Find() ?? other".
        while (tested is ParenthesizedExpressionSyntax inner)
            tested = inner.Expression;
        // In "a?.b ?? c" the left side is skipped here, but its ?. gets its own visit, which tests
        // a.
        if (tested is InvocationExpressionSyntax or ConditionalAccessExpressionSyntax or ObjectCreationExpressionSyntax)
            return;
        // The search starts at the static type of the expression and climbs to its bases,
        // comparing plain names without namespaces. An expression without a type ends the loop at
        // once.
        for (var type = context.SemanticModel.GetTypeInfo(tested).Type; type != null; type = type.BaseType)
            if (type.Name == "EngineObject")
            {
                context.ReportDiagnostic(Diagnostic.Create(_rule, context.Node.GetLocation(), tested, test));
                return;
            }
    }
}
