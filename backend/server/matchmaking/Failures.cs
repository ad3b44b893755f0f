namespace Korvanth.Zenk.Server.Matchmaking;

/// <summary>The error codes of the matchmaking connection. Some have another meaning on the main one.</summary>
internal static class Failures
{
    public static RpcException UnknownTicket => new(2002);
    public static RpcException UnknownProfile => new(3001);
    public static RpcException StartedAlready => new(3002);
    public static RpcException NotStarted => new(3003);
    public static RpcException WrongGroupSize => new(3005);
    public static RpcException NoLevel => new(3006);
    public static RpcException NoClan => new(3007);

    public static RpcException Banned(int until) =>
        new(3004) { Parameters = new Dictionary<string, string> { ["until"] = until.ToString() } };
}
