/*
 * Reports static fields, automatic properties and events whose value can be replaced or whose
 * object can be changed. The first Check turns each symbol into the field that stores its value,
 * and the second one judges that field. A field passes if it is readonly and CanChange finds its
 * type harmless, or if [PerProcess] marks it. CanChange decides framework classes by a list of
 * names and the project's own classes by their members, with the help of IsOpen.
 */
using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;

namespace Korvanth.Analyzers;

/// <summary>
/// Finds changeable statics. Several clients run in one process and would share them. Such a value belongs in a PerApp. Values that never
/// change after their creation can be in a Shared.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class StaticState : DiagnosticAnalyzer
{
    private static readonly DiagnosticDescriptor _rule = new(
        "KV1",
        "Statics that can change belong to a client",
        "{0} can change and would be shared by all clients of the process: keep it in a PerApp<{1}>; a table that never changes is an IReadOnlyDictionary or IReadOnlyList, a cache a Shared, anything else that must be shared is marked [PerProcess]",
        "Clients",
        DiagnosticSeverity.Error,
        true
    );

    /// <summary>
    /// Names stand here without namespace or type parameters, so "List" matches every
    /// List&lt;T&gt;. "Object" covers plain objects, such as those used for locks. A framework
    /// class that is not listed counts as unchangeable.
    /// </summary>
    private static readonly ImmutableHashSet<string> _mutable = ImmutableHashSet.Create(
        "List",
        "Dictionary",
        "HashSet",
        "Queue",
        "Stack",
        "LinkedList",
        "PriorityQueue",
        "SortedDictionary",
        "SortedList",
        "SortedSet",
        "ConcurrentDictionary",
        "ConcurrentQueue",
        "ConcurrentStack",
        "ConcurrentBag",
        "BlockingCollection",
        "ConditionalWeakTable",
        "StringBuilder",
        "Object",
        "Lock",
        "SemaphoreSlim",
        "Random",
        "Stopwatch",
        "Timer",
        "AsyncLocal",
        "ThreadLocal",
        "CancellationTokenSource"
    );

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics { get; } = ImmutableArray.Create(_rule);

    public override void Initialize(AnalysisContext context)
    {
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.EnableConcurrentExecution();
        context.RegisterSymbolAction(Check, SymbolKind.Field, SymbolKind.Property, SymbolKind.Event);
    }

    private static void Check(SymbolAnalysisContext context)
    {
        // Automatic properties and events are checked by the fields behind them.
        var field =
            context.Symbol as IFieldSymbol
            ?? context
                .Symbol.ContainingType.GetMembers()
                .OfType<IFieldSymbol>()
                .FirstOrDefault(f => SymbolEqualityComparer.Default.Equals(f.AssociatedSymbol, context.Symbol));
        // A property with a written getter has no field and is not reported. An event may have
        // none among the members either, so the next branch recognises it by an add accessor that
        // the compiler made. Events with their own accessors are left out, as they store nothing
        // themselves.
        if (field != null)
            Check(context, field);
        else if (context.Symbol is IEventSymbol { IsStatic: true, IsAbstract: false } e && e.AddMethod?.IsImplicitlyDeclared == true)
            context.ReportDiagnostic(Diagnostic.Create(_rule, e.Locations[0], e.Name, e.Type.Name));
    }

    /// <summary>
    /// Judges the stored value, but reports it under the name and place that the developer wrote.
    /// </summary>
    private static void Check(SymbolAnalysisContext context, IFieldSymbol field)
    {
        // The field behind a property has a generated name and not the property's attributes, so
        // [PerProcess] and the location are read from the property.
        var declared = field.AssociatedSymbol ?? field;
        // Instance fields belong to their object and constants cannot change. The check for
        // locations protects the access to Locations[0] below.
        if (
            !field.IsStatic
            || field.IsConst
            || field.ContainingType.TypeKind == TypeKind.Enum
            || IsMarked(declared)
            || declared.Locations.Length == 0
        )
            return;
        // Without readonly the type doesn't matter: "static int _count" is reported, "static
        // readonly int _count" is not. With readonly only the object behind the reference can
        // change.
        if (!field.IsReadOnly || CanChange(field.Type))
            context.ReportDiagnostic(
                Diagnostic.Create(
                    _rule,
                    declared.Locations[0],
                    declared.Name,
                    field.Type.ToDisplayString(SymbolDisplayFormat.MinimallyQualifiedFormat)
                )
            );
    }

    private static bool IsMarked(ISymbol symbol) => symbol.GetAttributes().Any(a => a.AttributeClass?.Name == "PerProcessAttribute");

    private static bool CanChange(ITypeSymbol type)
    {
        // The declared type decides, not the object in it. A Dictionary held as
        // IReadOnlyDictionary passes, because an interface is not a class.
        if (type.TypeKind is not TypeKind.Class || type.SpecialType == SpecialType.System_String || type.Name is "PerApp" or "Shared")
            return false;
        if (type.ContainingNamespace.ToDisplayString().StartsWith("System"))
            return _mutable.Contains(type.Name);
        // One open member anywhere in the chain is enough, so a class without fields is still
        // changeable if its base has a setter.
        for (var t = type; t != null; t = t.BaseType)
            if (t.Name == "EngineObject" || t.GetMembers().Any(IsOpen))
                return true;
        return false;
    }

    /// <summary>
    /// Private members count as well, and so does a private setter. A setter with init passes, as
    /// it only works during creation. Fields behind properties are skipped, so that the property's
    /// setter decides.
    /// </summary>
    private static bool IsOpen(ISymbol member) =>
        !member.IsStatic
        && member switch
        {
            IFieldSymbol field => !field.IsReadOnly && field.AssociatedSymbol == null,
            IPropertySymbol property => property.SetMethod is { IsInitOnly: false },
            _ => false,
        };
}
