using System.Globalization;

namespace Korvanth.RpcSupport;

/// <summary>The server has refused a call. Codes that callers need to distinguish have their own class without arguments.</summary>
public class RpcException(int code) : Exception
{
    // Codes of every server, which have no class of their own.
    public const int UnknownCall = 404;
    public const int ServerFull = 600;

    /// <summary>The server's id of this error. Its log contains the details.</summary>
    public long Id { get; internal set; }

    public int Code { get; } = code;

    public IReadOnlyDictionary<string, string>? Parameters { get; set; }

    public override string Message => $"RpcException (Id: {Id}, Code: {Code})";

    public string? GetStringParameter(string key) => Parameters?.GetValueOrDefault(key);

    public int GetIntParameter(string key) => Read(key, text => int.Parse(text, NumberStyles.Integer, CultureInfo.InvariantCulture));

    public bool GetBoolParameter(string key) => Read(key, bool.Parse);

    private T Read<T>(string key, Func<string, T> parse)
        where T : struct
    {
        if (GetStringParameter(key) is not { } text)
            return default;
        try
        {
            return parse(text);
        }
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            Logger.Exception(e);
            return default;
        }
    }
}
