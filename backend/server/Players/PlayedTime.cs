namespace Korvanth.Zenk.Server.Players;

/// <summary>
/// How long players have been in matches since something began. Clients count kills and missions themselves, and the backend only believes
/// what is possible in this time. Finished matches would not do: players report during a match, leave early, or report much later.
/// </summary>
internal sealed class PlayedTime(Backend backend) : Service(backend)
{
    /// <summary>Nobody is faster over a whole match.</summary>
    public const int SecondsPerKill = 2;

    /// <summary>What the kill counters of weapons have not counted yet.</summary>
    public const string UncountedKills = "kills";

    /// <summary>Does nothing if it has already begun.</summary>
    public void Begin(string player, string what) =>
        Db.Execute($"INSERT OR IGNORE INTO played VALUES ({player}, {what}, {GetTotal(player)})");

    public void BeginAgain(string player, string what) =>
        Db.Execute($"INSERT OR REPLACE INTO played VALUES ({player}, {what}, {GetTotal(player)})");

    /// <summary>Returns seconds, and 0 for what has not begun.</summary>
    public long GetSince(string player, string what) =>
        // The time in a room is lost if the backend is killed meanwhile.
        Db.First(
            $"SELECT seconds FROM played WHERE player = {player} AND what = {what}",
            row => Math.Max(0, GetTotal(player) - row.Long(0))
        );

    private long GetTotal(string player) =>
        Db.Long($"SELECT seconds FROM player WHERE id = {player}") + Backend.Presence.GetSecondsInRoom(player);
}
