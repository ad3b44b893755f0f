namespace Korvanth.Zenk.Server;

/// <summary>Base of all services. The caller always comes from the connection, never from an argument.</summary>
internal abstract class Service(Backend backend)
{
    protected const int LargestPage = 1000;

    protected Backend Backend => backend;
    protected Database Db => backend.Db;
    protected string Me => backend.Me;

    /// <summary>Milliseconds since 1970.</summary>
    protected long Now => backend.World.Now;

    protected T To<T>(params IEnumerable<string> playerIds) => backend.Pushes.To<T>(backend.Sessions.ConnectionsOf(playerIds));

    /// <summary>Where a page begins. The client takes a page that is not full as the last one, so none may be cut short.</summary>
    protected static long PageStart(int page, int size, int largest = LargestPage) =>
        page >= 0 && size >= 0 && size <= largest ? (long)page * size : throw Refused.OutOfRange;
}
