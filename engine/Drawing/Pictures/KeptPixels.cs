namespace Korvanth.Engine;

/// <summary>Stores computed textures on disk until the code that computes them changes.</summary>
public static class KeptPixels
{
    [PerProcess]
    private static readonly KeptFiles _files = new("pictures", ".pixels");

    /// <param name="length">The number of bytes.</param>
    public static byte[] Get(string name, int length, Func<byte[]> make)
    {
        var version = $"{name}-{make.Method.Module.ModuleVersionId:n}";
        if (_files.ReadPacked(version, reader => reader.ReadBytes(length)) is { } there && there.Length == length)
            return there;
        var made = make();
        _files.Drop(name + "-");
        _files.WritePacked(version, writer => writer.Write(made));
        return made;
    }
}
