using Korvanth.Base;
using Korvanth.RpcSupport;
using Korvanth.Zenk.Api;

namespace Korvanth.Zenk;

/// <summary>
/// The settings of the game, the device and the backend. The game sets them before <see cref="ZenkEngineApi.Init"/>. The keys are secret
/// and must never be logged.
/// </summary>
public sealed record ZenkSettings
{
    private static readonly PerApp<ZenkSettings?> _instance = new();

    public static ZenkSettings Instance
    {
        get => _instance.Value ?? throw new ZenkException($"{nameof(ZenkSettings)} is not initialized");
        set => _instance.Value = value;
    }

    public required string GameId { get; init; }
    public string GameCode { get; init; } = "";
    public string GameVersion { get; init; } = "";
    public SystemLanguage Language { get; init; } = SystemLanguage.Unknown;
    public Platform Platform { get; init; } = Platform.Unknown;
    public string TempPath { get; init; } = Path.GetTempPath();

    /// <summary>16 characters each.</summary>
    public required string Key { get; init; }
    public required string Iv { get; init; }

    /// <summary>The public key of the backend. Sign-in codes are only valid there.</summary>
    public byte[] ServerKey { get; init; } = [];

    /// <summary>The port of the backend and its matchmaking service.</summary>
    public int Port { get; init; } = UsualPorts.Backend;

    public IReadOnlyList<ZenkServerAddress> Production { get; init; } = [ZenkServerAddress.Local];
    public IReadOnlyList<ZenkServerAddress> Stage { get; init; } = [ZenkServerAddress.Local];
    public IReadOnlyList<ZenkServerAddress> Develop { get; init; } = [ZenkServerAddress.Local];
    public ZenkServerAddress Matchmaking { get; init; } = ZenkServerAddress.Local;

    /// <summary>The address of the metrics server with a slash at the end, and the id of the project. Null for no metrics.</summary>
    public Uri? Metrics { get; init; }
    public Guid MetricsProject { get; init; }

    /// <summary>Throws an exception for an unknown environment.</summary>
    public IReadOnlyList<ZenkServerAddress> GetServers(ZenkEnvironment environment) =>
        environment switch
        {
            ZenkEnvironment.Production => Production,
            ZenkEnvironment.Stage => Stage,
            ZenkEnvironment.Develop => Develop,
            _ => throw new ArgumentOutOfRangeException(nameof(environment), environment, null),
        };
}

/// <param name="Dns">The host name, or the IP address if there is none.</param>
public sealed record ZenkServerAddress(string Ip, string Dns)
{
    public static readonly ZenkServerAddress Local = new("127.0.0.1", "127.0.0.1");

    /// <summary>Tries the name first, then the IP address.</summary>
    internal void Connect(ClientService client)
    {
        var port = ZenkSettings.Instance.Port;
        try
        {
            client.Connect(Dns, port);
        }
        catch (ConnectionFailedException e) when (e is not ConnectionAbortedException)
        {
            client.Connect(Ip, port);
        }
        Logger.Debug("Connected successfully!");
    }
}
