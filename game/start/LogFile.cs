using System.Runtime.InteropServices;
using System.Text;

namespace Korvanth.Vashmere.Start;

/// <summary>
/// Copies the console output to a file. A game that is started from the desktop has no console, so its errors would be lost.
/// </summary>
public sealed partial class LogFile : TextWriter
{
    private const uint ErrorSign = 0x10;

    private readonly TextWriter _console;
    private readonly StreamWriter _file;

    private LogFile(TextWriter console, StreamWriter file) => (_console, _file) = (console, file);

    public static string Path { get; } = System.IO.Path.Combine(UserFolder.Path, "log.txt");

    public override Encoding Encoding => _console.Encoding;

    /// <summary>Call this before everything else.</summary>
    public static void Begin()
    {
        AppDomain.CurrentDomain.UnhandledException += (_, e) => Report((Exception)e.ExceptionObject);
        try
        {
            Directory.CreateDirectory(UserFolder.Path);
            var file = new StreamWriter(new FileStream(Path, FileMode.Create, FileAccess.Write, FileShare.Read)) { AutoFlush = true };
            Console.SetOut(new LogFile(Console.Out, file));
            Console.SetError(new LogFile(Console.Error, file));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // Another window of the game is using this file.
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
