using Korvanth.Base;

namespace Korvanth.RpcSupport;

/// <summary>
/// The log of the transport and the backend client. Check <see cref="LogDebug"/> before creating an expensive message. It must never
/// contain tickets, tokens or keys.
/// </summary>
public static class Logger
{
    private static readonly PerApp<Output> _output = new(() => new Output());

    public static bool LogDebug
    {
        get => _output.Value.LogDebug;
        set => _output.Value.LogDebug = value;
    }

    public static ILogStream Stream
    {
        get => _output.Value.Stream;
        set => _output.Value.Stream = value;
    }

    public static void Debug(object message)
    {
        var output = _output.Value;
        if (output.LogDebug)
            output.Stream.Debug(message);
    }

    public static void Error(object message) => _output.Value.Stream.Error(message);

    public static void Exception(Exception failure) => _output.Value.Stream.Exception(failure);

    private sealed class Output
    {
        public volatile bool LogDebug;
        public volatile ILogStream Stream = new ConsoleStream();
    }
}
