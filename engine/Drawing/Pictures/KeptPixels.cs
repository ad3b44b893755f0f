namespace Korvanth.Engine;

/// <summary>Stores computed textures on disk until the code that computes them changes.</summary>
public static class KeptPixels
{
    [PerProcess]
    private static readonly KeptFiles _files = new("pictures", ".rgba");

    /// <param name="length">The number of bytes.</param>
    public static byte[] Get(string name, int length, Func<byte[]> make)
    {
        var version = $"{name}-{make.Method.Module.ModuleVersionId:n}";
        if (_files.Find(version) is { } file && Read(file) is { } there && there.Length == length)
            return there;
        var made = make();
        _files.Drop(name + "-");
        _files.Write(version, writer => writer.Write(made));
        return made;
    }

    private static byte[]? Read(string file)
    {
        try
        {
            return File.ReadAllBytes(file);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
