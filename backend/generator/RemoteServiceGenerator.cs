/*
 * Writes the method bodies of partial remote service classes while the project compiles.
 * Initialize picks candidates by syntax alone; the first Write then checks the base class by its
 * symbol and builds one source text for the class, calling the second Write for each method of its
 * marked interfaces. A class that does not qualify gets a null name and is dropped before the
 * output step.
 */
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Korvanth.RpcSupport.Generator;

/// <summary>
/// Generates the methods of remote services. A service is declared as <c>partial class ClanRemoteService(ClientService client) :
/// RpcService(client), IClanRemoteService;</c>. The interface contains everything else, so each method only passes its arguments to
/// <c>RpcService.Invoke</c>.
/// </summary>
[Generator]
public sealed class RemoteServiceGenerator : IIncrementalGenerator
{
    private const string Base = "Korvanth.RpcSupport.RpcService";
    private const string ServiceMark = "RpcServiceAttribute";

    /// <summary>
    /// Keeps the question mark of nullable reference types, which signatures need. The typeof list
    /// uses the plain format instead, since typeof does not accept such a type.
    /// </summary>
    private static readonly SymbolDisplayFormat _typeName = SymbolDisplayFormat.FullyQualifiedFormat.AddMiscellaneousOptions(
        SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier
    );

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        // The first function sees only syntax and so stays cheap; the semantic model is asked only
        // about nodes that pass it. The result is a pair of strings that compares by value, so an
        // unchanged class is not output again.
        var services = context
            .SyntaxProvider.CreateSyntaxProvider(
                (node, _) => node is ClassDeclarationSyntax { BaseList: not null } type && type.Modifiers.Any(SyntaxKind.PartialKeyword),
                (found, ct) => Write(found.SemanticModel.GetDeclaredSymbol((ClassDeclarationSyntax)found.Node, ct))
            )
            .Where(file => file.Name != null);
        context.RegisterSourceOutput(services, (output, file) => output.AddSource(file.Name!, file.Text));
    }

    private static (string? Name, string Text) Write(INamedTypeSymbol? service)
    {
        // Only the direct base counts: a service that derives through a class in between gets no
        // methods.
        if (service?.BaseType?.ToDisplayString() != Base)
            return default;

        var code = new StringBuilder("#nullable enable\n");
        code.Append($"namespace {service.ContainingNamespace.ToDisplayString()};\n\npartial class {service.Name}\n{{\n");
        var methods = service.Interfaces.Where(IsMarked).SelectMany(shared => shared.GetMembers().OfType<IMethodSymbol>());
        // Counts on across all the interfaces, because overloads share a name and their fields
        // must not: _method0, _method1 and so on.
        var number = 0;
        foreach (var method in methods)
            Write(code, service, method, "_method" + number++);
        code.Append("}\n");
        return (service.ToDisplayString() + ".g.cs", code.ToString());
    }

    private static void Write(StringBuilder code, INamedTypeSymbol service, IMethodSymbol method, string identity)
    {
        // The last parameter is the cancellation token, which is not sent.
        var sent = method.Parameters.Take(method.Parameters.Length - 1).ToArray();
        // Last throws on an empty list, so each method of a marked interface needs at least the
        // token.
        var token = method.Parameters.Last().Name;
        var types = string.Join(
            ", ",
            method.Parameters.Select(p => $"typeof({p.Type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat)})")
        );
        // The @ lets a parameter bear the name of a keyword, such as event.
        var parameters = string.Join(", ", method.Parameters.Select(p => $"{p.Type.ToDisplayString(_typeName)} @{p.Name}"));
        var invoke = $"Invoke({identity}, new object?[] {{ {string.Join(", ", sent.Select(p => "@" + p.Name))} }}, @{token})";
        var result = method.ReturnsVoid ? "void" : method.ReturnType.ToDisplayString(_typeName);

        code.Append($"    private static readonly global::System.Reflection.MethodInfo {identity} =\n");
        // The lookup names all parameter types, token included, so that it hits the right one of
        // several overloads.
        code.Append($"        typeof({service.Name}).GetMethod(\"{method.Name}\", new global::System.Type[] {{ {types} }})!;\n\n");
        code.Append(
            $"    public {result} {method.Name}({parameters}) => {(method.ReturnsVoid ? "" : $"({result})")}{invoke}{(method.ReturnsVoid ? "" : "!")};\n\n"
        );
    }

    private static bool IsMarked(INamedTypeSymbol type) => type.GetAttributes().Any(mark => mark.AttributeClass?.Name == ServiceMark);
}
