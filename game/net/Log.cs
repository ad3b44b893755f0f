namespace Korvanth.Vashmere.Core;

/// <summary>
/// A class's own trace: silent, so that lines can stand wherever they explain a flow. Nothing may depend on them. What must be seen
/// goes to <see cref="EngineLog"/>.
/// </summary>
public sealed class Log(string name)
{
    public string Name { get; } = name;

    public bool IsDebugEnabled => false;
    public bool IsVerboseEnabled => false;

    public static Log GetLogger(string name) => new(name);

    public static Log GetLogger(Type type) => new(type.Name);

    /// <summary>The format itself when there are no arguments.</summary>
    public static string Format(string format, params object?[] arguments) =>
        arguments.Length == 0 ? format : TextUtils.Format(format, arguments);

    public void Verbose(object? message, EngineObject? context = null) { }

    public void VerboseFormat(string format, params object?[]? arguments) { }

    public void Debug(object? message, EngineObject? context = null) { }

    public void DebugFormat(string format, params object?[]? arguments) { }

    public void Warning(object? message, EngineObject? context = null) { }

    public void WarningFormat(string format, params object?[]? arguments) { }

    public void Error(object? message, EngineObject? context = null) { }

    public void ErrorFormat(string format, params object?[]? arguments) { }
}
