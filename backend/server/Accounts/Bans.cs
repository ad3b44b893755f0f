/*
 * Keeps the list of bans from the settings file and checks players and devices against it. A timer
 * compares the file's modification time every five seconds and, after a change, loads the list
 * again and goes through the open sessions. Refuse checks one player against the same list and
 * throws on a match. Bans that have expired no longer count in either path.
 */
namespace Korvanth.Zenk.Server.Accounts;

/// <summary>
/// Refuses banned players. The settings can change while the backend is running. Players who are online are then disconnected.
/// </summary>
internal sealed class Bans(Backend backend) : Service(backend)
{
    private static readonly TimeSpan _interval = TimeSpan.FromSeconds(5);

    private Ban[] _bans = backend.Settings.Bans;
    private DateTime _readAt = File.GetLastWriteTimeUtc(backend.Options.SettingsPath);
    private string _latestFailure = "";

    public void Watch() =>
        Backend.After(
            _interval,
            () =>
            {
                // Sets the next alarm before the work, because an exception further down would
                // otherwise end the watch.
                Watch();
                // Taken before the file is read, so a write during the reading yields another time
                // and is noticed in the next round.
                var changedAt = File.GetLastWriteTimeUtc(Backend.Options.SettingsPath);
                if (changedAt != _readAt && TryRead())
                    _readAt = changedAt;
            }
        );

    public void Refuse(string playerId, string deviceId = "")
    {
        if (Find(device: deviceId) != null)
            throw Refused.DeviceIsBanned;
        // An unknown player yields an empty uid, which matches no ban.
        var uid = Db.Text($"SELECT uid FROM player WHERE id = {playerId}") ?? "";
        if (Find(uid) is { } ban)
            throw Refused.PlayerIsBanned(ban.Until.ToUnixTimeMilliseconds(), ban.Reason, ban.Code, uid);
    }

    // An incomplete file is read again later. A mistake that stays in it is only reported once.
    private bool TryRead()
    {
        try
        {
            // If loading throws, the old bans stay in force.
            _bans = BackendSettings.Load(Backend.Options.SettingsPath, () => Backend.Settings).Bans;
            _latestFailure = "";
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            if (e.Message != _latestFailure)
                Backend.Log(LogLevel.Warning, e.Message);
            _latestFailure = e.Message;
            return false;
        }
        foreach (var session in Backend.Sessions.All.ToArray())
            SendAway(session);
        return true;
    }

    private void SendAway(Session session)
    {
        var tell = Backend.Pushes.To<IInternalRemoteEventListener>([session.Connection]);
        if (Find(device: session.Ticket.DeviceId) != null)
            tell.OnDeviceBanned(new OnDeviceBanned());
        else if (Find(Backend.Players.Get(session.PlayerId).Uid) is { } ban)
            tell.OnPlayerBanned(
                new OnPlayerBanned
                {
                    BanCode = ban.Code,
                    Message = ban.Reason,
                    Until = ban.Until.ToUnixTimeMilliseconds(),
                }
            );
        else
            return;
        Backend.Pushes.CloseAfterwards(session.Connection);
    }

    /// <summary>
    /// An empty uid or device matches nothing, so callers can pass just one. If several bans match,
    /// the first in the list supplies the reason and the end.
    /// </summary>
    private Ban? Find(string uid = "", string device = "") =>
        _bans.FirstOrDefault(ban =>
            ban.Until.ToUnixTimeMilliseconds() > Now && (uid.Length > 0 && ban.Uid == uid || device.Length > 0 && ban.Device == device)
        );
}
