namespace Korvanth.Zenk.Server;

/// <summary>Base of all services. The caller is always taken from the connection, never from an argument.</summary>
internal abstract class Service(Backend backend)
{
    protected const int LargestPage = 1000;
    private const int LongestSearch = 200;

    protected Backend Backend => backend;
    protected Database Db => backend.Db;
    protected string Me => backend.Me;

    /// <summary>Milliseconds since 1970.</summary>
    protected long Now => backend.World.Now;

    protected T To<T>(params IEnumerable<string> playerIds) => backend.Pushes.To<T>(backend.Sessions.ConnectionsOf(playerIds));

    // Clients throw an exception for an unknown value.
    protected static void RequireKnown<T>(T kind)
        where T : struct, Enum
    {
        if (!Enum.IsDefined(kind))
            throw Refused.OutOfRange;
    }

    /// <summary>
    /// Returns the offset of a page. Pages must not be shortened, because the client takes an incomplete page for the last one.
    /// </summary>
    protected static long PageStart(int page, int size, int largest = LargestPage) =>
        page >= 0 && size >= 0 && size <= largest ? (long)page * size : throw Refused.OutOfRange;

    /// <summary>Returns the text of a search. It is compared with every name, so it is cut if it is much longer than any of them.</summary>
    protected static string Wanted(string text)
    {
        var wanted = text.Trim();
        return wanted[..Math.Min(wanted.Length, LongestSearch)];
    }
}
