using System.Reflection;

namespace Korvanth.Engine;

/// <summary>Finds the classes that elements of the content name. Where two have one name, the end of the namespace tells them apart: <c>&lt;Menu.Tabs&gt;</c>.</summary>
internal static class ContentTypes
{
    private static readonly Shared<(string Name, Type Wanted), Type?> _found = new(static k => Search(k.Name, k.Wanted));
    private static readonly Shared<Assembly, Type[]> _types = new(TypesOf);
    private static readonly Lazy<bool> _ownProgram = new(LoadOwnProgram);

    /// <summary>The class of that name which is a kind of what is wanted, or none.</summary>
    public static Type? Find(string name, Type wanted)
    {
        if (_found[(name, wanted)] is { } found)
            return found;
        // Its assembly may have been loaded since.
        _found.Forget((name, wanted));
        return null;
    }

    public static IEnumerable<string> NamesOf(Type wanted) => All.Where(wanted.IsAssignableFrom).Select(t => t.Name);

    private static IEnumerable<Type> All => _ownProgram.Value ? AppDomain.CurrentDomain.GetAssemblies().SelectMany(a => _types[a]) : [];

    private static Type? Search(string name, Type wanted)
    {
        var end = "." + name;
        var found = All.Where(t =>
                wanted.IsAssignableFrom(t)
                && (t.Name == name || name.Contains('.') && $".{t.FullName}".Replace('+', '.').EndsWith(end, StringComparison.Ordinal))
            )
            .ToArray();
        return found.Length switch
        {
            0 => null,
            1 => found[0],
            _ => throw new FormatException(
                $"{name} is the name of several classes: {string.Join(", ", found.Select(t => t.FullName))}; write the end of its namespace too"
            ),
        };
    }

    private static Type[] TypesOf(Assembly assembly) =>
        assembly != typeof(ContentTypes).Assembly
        && !assembly.GetReferencedAssemblies().Any(r => r.Name is "Korvanth.Engine" or "Korvanth.Base")
            ? []
            : [.. assembly.GetTypes().Where(t => t is { IsAbstract: false, IsInterface: false, ContainsGenericParameters: false })];

    // The content may name classes of an assembly of which nothing has run yet.
    private static bool LoadOwnProgram()
    {
        foreach (var file in Directory.GetFiles(AppContext.BaseDirectory, "Korvanth.*.dll"))
            Assembly.Load(AssemblyName.GetAssemblyName(file));
        return true;
    }
}
