namespace Korvanth.RpcSupport;

/// <summary>Receives the messages of <see cref="Logger"/> on many threads at once.</summary>
public interface ILogStream
{
    void Debug(object message);
    void Error(object message);
    void Exception(Exception failure);
}

internal sealed class ConsoleStream : ILogStream
{
    public void Debug(object message) => Console.Out.WriteLine(message);

    public void Error(object message) => Console.Error.WriteLine(message);

    public void Exception(Exception failure) => Console.Error.WriteLine(failure);
}
