using System.Diagnostics;

namespace Korvanth.Vashmere.Core;

/// <summary>
/// The log of a class. Errors and warnings are written to <see cref="EngineLog"/> with the name of the class. Debug messages are removed
/// from release builds and cost nothing there.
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
    public void Verbose(object? message, EngineObject? context = null) => EngineLog.Info($"{message}", Source(context));

    [Conditional("VERBOSE")]
    public void VerboseFormat(string format, params object?[] arguments) => EngineLog.Info(Format(format, arguments), Name);

    [Conditional("DEBUG")]
    public void Debug(object? message, EngineObject? context = null) => EngineLog.Info($"{message}", Source(context));

    [Conditional("DEBUG")]
    public void DebugFormat(string format, params object?[] arguments) => EngineLog.Info(Format(format, arguments), Name);

    public void Warning(object? message, EngineObject? context = null) => EngineLog.Warning($"{message}", Source(context));

    public void WarningFormat(string format, params object?[] arguments) => EngineLog.Warning(Format(format, arguments), Name);

    public void Error(object? message, EngineObject? context = null)
    {
        if (message is Exception failure)
            EngineLog.Exception(failure, Source(context));
        else
            EngineLog.Error($"{message}", Source(context));
    }

    public void ErrorFormat(string format, params object?[] arguments) => EngineLog.Error(Format(format, arguments), Name);

    private string Source(EngineObject? context) => context == null ? Name : $"{Name}, {context.Name}";
}
