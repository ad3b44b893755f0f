using System.Runtime.InteropServices;
using System.Text;

namespace Korvanth.Vashmere.Start;

/// <summary>
/// Copies the console output to a file. A game that is started from the desktop has no console, so its errors would be lost.
/// </summary>
public sealed partial class LogFile : TextWriter
{
    private const uint ErrorSign = 0x10;
    private const int MostWindows = 10;

    /// <summary>Null if the file cannot be written. The game also works without it.</summary>
    private static readonly FileStream? _log = TryOpen();

    private readonly TextWriter _console;
    private readonly StreamWriter _file;

    private LogFile(TextWriter console, StreamWriter file) => (_console, _file) = (console, file);

    /// <summary>The first window writes log.txt, the second one log2.txt.</summary>
    public static string Path => _log?.Name ?? UserFolder.Path;

    public override Encoding Encoding => _console.Encoding;

    /// <summary>Call this before everything else.</summary>
    public static void Begin()
    {
        AppDomain.CurrentDomain.UnhandledException += (_, e) => Report((Exception)e.ExceptionObject);
        if (_log == null)
            return;
        var file = new StreamWriter(_log) { AutoFlush = true };
        Console.SetOut(new LogFile(Console.Out, file));
        Console.SetError(new LogFile(Console.Error, file));
    }

    private static FileStream? TryOpen()
    {
        try
        {
            return OpenFree(UserFolder.Path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Opens the first log that no other window of the game is writing.</summary>
    internal static FileStream OpenFree(string folder)
    {
        Directory.CreateDirectory(folder);
        // Outside of Windows, only None keeps other windows from writing. Editors can still read the file.
        var share = OperatingSystem.IsWindows() ? FileShare.Read : FileShare.None;
        for (var number = 1; ; number++)
        {
            var path = System.IO.Path.Combine(folder, number == 1 ? "log.txt" : $"log{number}.txt");
            try
            {
                return new(path, FileMode.Create, FileAccess.Write, share);
            }
            catch (IOException) when (number < MostWindows)
            {
                // Another window is writing this one.
            }
        }
    }

    public override void Write(char value) => Write(value.ToString());

    public override void Write(string? value)
    {
        _console.Write(value);
        try
        {
            lock (_file)
                _file.Write(value);
        }
        catch (IOException)
        {
            // The disk is full. The game goes on without the line.
        }
    }

    public override void WriteLine(string? value) => Write(value + Environment.NewLine);

    private static void Report(Exception failure)
    {
        if (failure is NoWindowException)
        {
            Refuse(failure.Message);
            Environment.Exit(1);
        }
        Console.Error.WriteLine(failure);
        Show($"{failure.Message}\n\nMore about it: {Path}", "Vashmere has stopped");
    }

    /// <summary>Tells the player why the game cannot start.</summary>
    public static void Refuse(string reason)
    {
        Console.Error.WriteLine(reason);
        Show(reason, "Vashmere cannot start");
        Environment.ExitCode = 1;
    }

    /// <summary>Shows a message to players who have no console.</summary>
    private static void Show(string text, string title)
    {
        if (OperatingSystem.IsWindows() && GetConsoleWindow() == 0)
            MessageBox(0, text, title, ErrorSign);
    }

    [LibraryImport("kernel32.dll")]
    private static partial nint GetConsoleWindow();

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint window, string text, string title, uint kind);
}
