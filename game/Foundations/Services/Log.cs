using System.Diagnostics;

namespace Korvanth.Vashmere.Core;

/// <summary>
/// The log of a class. Its lines carry the name of the class and, if a context is given, the object that they are about. An exception as the
/// message of an error keeps its stack. Verbose and debug messages are not compiled into release builds and cost nothing there.
/// </summary>
public sealed class Log(string name)
{
#if DEBUG
    private const bool IsDebugBuild = true;
#else
    private const bool IsDebugBuild = false;
#endif

    public string Name { get; } = name;

    public bool IsDebugEnabled => IsDebugBuild;
    public bool IsVerboseEnabled => false;

    public static Log GetLogger(string name) => new(name);

    public static Log GetLogger(Type type) => new(type.Name);

    /// <summary>Fills in the arguments. Without any, the text is returned unchanged.</summary>
    public static string Format(string format, params object?[] arguments) =>
        arguments.Length == 0 ? format : TextUtils.Format(format, arguments);

    /// <summary>For messages that would fill the log. They are compiled in only when this symbol is defined.</summary>
    [Conditional("VERBOSE")]
    public void Verbose(object? message, object? context = null) => Info(message, context);

    [Conditional("DEBUG")]
    public void Debug(object? message, object? context = null) => Info(message, context);

    public void Info(object? message, object? context = null) => EngineLog.Info($"{message}", Source(context));

    public void Warning(object? message, object? context = null) => EngineLog.Warning($"{message}", Source(context));

    public void WarningFormat(string format, params object?[] arguments) => Warning(Format(format, arguments));

    public void Error(object? message, object? context = null)
    {
        if (message is Exception failure)
            EngineLog.Exception(failure, Source(context));
        else
            EngineLog.Error($"{message}", Source(context));
    }

    private string Source(object? context)
    {
        var about = context is EngineObject thing ? thing.Name : context?.ToString();
        return about == null || about == Name ? Name : $"{Name}, {about}";
    }
}
