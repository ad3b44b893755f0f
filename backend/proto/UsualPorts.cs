namespace Korvanth.Zenk.Api;

/// <summary>The ports of the servers, unless they are told others.</summary>
public static class UsualPorts
{
    public const int Backend = 2222;
    public const int Rooms = 5055;
    public const int Analytics = 9111;
}
