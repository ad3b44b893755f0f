namespace Korvanth.Zenk.Accounts;

/// <summary>Files with keys: nobody else on the machine reads them, and there is never half of one.</summary>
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
