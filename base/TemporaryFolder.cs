namespace Korvanth.Base;

/// <summary>Creates folders that last until the end of the program. If a program is killed, the next one removes its folders.</summary>
public static class TemporaryFolder
{
    private const string Prefix = "vashmere-";

    /// <summary>A file that its program keeps open. The system closes it even if the program is killed.</summary>
    private const string Mark = "in-use";

    [PerProcess]
    private static readonly Lazy<string> _root = new(CreateRoot);

    [PerProcess]
    private static FileStream? _mark;

    [PerProcess]
    private static int _count;

    /// <summary>Returns the whole path of a new, empty folder.</summary>
    public static string Create() => Directory.CreateDirectory(Path.Combine(_root.Value, $"{Interlocked.Increment(ref _count)}")).FullName;

    private static string CreateRoot()
    {
        RemoveAbandoned();
        var root = Directory.CreateTempSubdirectory(Prefix).FullName;
        _mark = new FileStream(Path.Combine(root, Mark), FileMode.Create, FileAccess.Write, FileShare.None);
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            _mark.Dispose();
            Remove(root);
        };
        return root;
    }

    internal static void RemoveAbandoned()
    {
        foreach (var root in Directory.GetDirectories(Path.GetTempPath(), Prefix + "*"))
            if (IsAbandoned(root))
                Remove(root);
    }

    private static bool IsAbandoned(string root)
    {
        try
        {
            new FileStream(Path.Combine(root, Mark), FileMode.Open, FileAccess.Write, FileShare.None).Dispose();
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Its program is running, or belongs to somebody else.
            return false;
        }
    }

    private static void Remove(string root)
    {
        try
        {
            // The mark goes last, so that the next program can finish what fails here.
            foreach (var folder in Directory.GetDirectories(root))
                Directory.Delete(folder, recursive: true);
            Directory.Delete(root, recursive: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // A thread that has not ended yet may still be writing.
        }
    }
}
