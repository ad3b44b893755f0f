namespace Korvanth.Base;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <param name="Context">The name of the object that the line is about.</param>
/// <param name="Failure">The exception, if one was caught.</param>
public sealed record LogLine(LogLevel Level, string Text, string? Context, Exception? Failure)
{
    public override string ToString() =>
        (Context == null ? $"{Level}: {Text}" : $"{Level}: [{Context}] {Text}") + (Failure == null ? "" : $"\n{Failure}");
}

/// <summary>The log of the running client. It must never contain tickets, tokens or keys.</summary>
public static class EngineLog
{
    private static readonly PerApp<Output> _output = new(() => new Output());

    /// <summary>False silences all output, including errors. Listeners of <see cref="Written"/> still get every line.</summary>
    public static bool Enabled
    {
        get => _output.Value.Enabled;
        set => _output.Value.Enabled = value;
    }

    /// <summary>Raised on the thread that wrote the line.</summary>
    public static event Action<LogLine>? Written
    {
        add => _output.Value.Written += value;
        remove => _output.Value.Written -= value;
    }

    public static void Info(string text, object? context = null) => Write(new(LogLevel.Info, text, context?.ToString(), null));

    public static void Warning(string text, object? context = null) => Write(new(LogLevel.Warning, text, context?.ToString(), null));

    public static void Error(string text, object? context = null) => Write(new(LogLevel.Error, text, context?.ToString(), null));

    public static void Exception(Exception failure, object? context = null) =>
        Write(new(LogLevel.Error, failure.Message, context?.ToString(), failure));

    private static void Write(LogLine line)
    {
        var output = _output.Value;
        output.Raise(line);
        if (output.Enabled)
            (line.Level == LogLevel.Error ? Console.Error : Console.Out).WriteLine(line);
    }

    private sealed class Output
    {
        public volatile bool Enabled = true;
        public event Action<LogLine>? Written;

        public void Raise(LogLine line) => Written?.Invoke(line);
    }
}
