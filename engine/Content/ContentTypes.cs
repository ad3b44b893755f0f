using System.Reflection;

namespace Korvanth.Engine;

/// <summary>
/// Finds the classes of elements in the content. If two have the same name, the end of the namespace distinguishes them:
/// <c>&lt;Menu.Tabs&gt;</c>.
/// </summary>
internal static class ContentTypes
{
    [PerProcess]
    private static volatile Index? _index;

    [PerProcess]
    private static readonly Lock _indexing = new();

    /// <summary>The class of that name which is a kind of what is wanted, or none.</summary>
    public static Type? Find(string name, Type wanted)
    {
        var index = TheIndex();
        if (Search(index, name, wanted) is { } found)
            return found;
        // Another assembly may have been loaded since.
        if (index.Assemblies == AppDomain.CurrentDomain.GetAssemblies().Length)
            return null;
        return Search(_index = new Index(), name, wanted);
    }

    /// <summary>Every class that is a kind of what is wanted.</summary>
    public static IEnumerable<Type> Of(Type wanted) => TheIndex().ByName.SelectMany(t => t).Where(wanted.IsAssignableFrom);

    public static IEnumerable<string> NamesOf(Type wanted) => Of(wanted).Select(t => t.Name);

    private static Index TheIndex()
    {
        if (_index is { } there)
            return there;
        lock (_indexing)
            return _index ??= new Index();
    }

    private static Type? Search(Index index, string name, Type wanted)
    {
        Type? found = null;
        foreach (var type in index.ByName[name[(name.LastIndexOf('.') + 1)..]])
            if (wanted.IsAssignableFrom(type) && (!name.Contains('.') || EndsWith(type, name)))
                found =
                    found == null
                        ? type
                        : throw new FormatException(
                            $"{name} is the name of several classes: {found.FullName}, {type.FullName}; write the end of its namespace too"
                        );
        return found;
    }

    private static bool EndsWith(Type type, string name) =>
        $".{type.FullName}".Replace('+', '.').EndsWith("." + name, StringComparison.Ordinal);

    private sealed class Index
    {
        public readonly int Assemblies;
        public readonly ILookup<string, Type> ByName;

        public Index()
        {
            // The content may use classes of assemblies that are not loaded yet.
            foreach (var file in Directory.GetFiles(AppContext.BaseDirectory, "Korvanth.*.dll"))
                Assembly.Load(AssemblyName.GetAssemblyName(file));
            var all = AppDomain.CurrentDomain.GetAssemblies();
            Assemblies = all.Length;
            ByName = all.Where(IsOurs)
                .SelectMany(a => a.GetTypes())
                .Where(t => t is { IsAbstract: false, IsInterface: false, ContainsGenericParameters: false })
                .ToLookup(t => t.Name);
        }

        private static bool IsOurs(Assembly assembly) =>
            assembly == typeof(ContentTypes).Assembly
            || assembly.GetReferencedAssemblies().Any(r => r.Name is "Korvanth.Engine" or "Korvanth.Base");
    }
}
