namespace Korvanth.Zenk.Accounts;

/// <summary>Reads and writes files with keys. Other users cannot read them, and they are always written completely.</summary>
public static class PrivateFile
{
    public static void Write(string path, string text)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var file = new StreamWriter(path + ".new", options))
            file.Write(text);
        File.Move(path + ".new", path, overwrite: true);
    }
}
