using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Photon;

/// <summary>
/// Questions about the sender of a remote call. All clients get the same answers, so they agree on whether the call counts. Kept calls have
/// counted already, because the room forgets the others.
/// </summary>
public static class PhotonMessageInfoExtensions
{
    /// <summary>How far players can be from the last position that the server knows, in metres.</summary>
    private const float Tolerance = 3;

    /// <summary>
    /// The longest time in seconds that a message takes over a slow connection. If it is lost, it is sent again after about a second.
    /// </summary>
    private const double LongestWay = 2;

    /// <summary>Whether the view belongs to the sender. Views of the scene belong to the master client.</summary>
    public static bool IsFromOwnerOf(this PhotonMessageInfo info, int viewId) =>
        viewId > 0 && (PhotonBehavior.GetOwnerId(viewId) is > 0 and var owner ? info.sender?.actorID == owner : info.isFromMaster);

    /// <summary>Whether the sender was in this team when the room forwarded the call, whatever the call claims.</summary>
    public static bool IsFromTeam(this PhotonMessageInfo info, Team team) => info.team == (byte)team;

    /// <summary>Whether the sender is alive and in this team. With <see cref="Team.None"/>, the team does not matter.</summary>
    public static bool IsFromLiving(this PhotonMessageInfo info, Team team) =>
        info.replayed || info.sender is { } sender && !sender.IsDead() && (team == Team.None || info.IsFromTeam(team));

    /// <summary>Whether no interruption has delayed the call. Otherwise, its sender has seen the others where they had long been.</summary>
    public static bool IsFresh(this PhotonMessageInfo info) => info.timestamp - info.seenAt <= LongestWay;

    /// <summary>
    /// Whether this client gets the call in time. Players who join or return later were not there when it happened. Only this answer differs
    /// between clients, so the call must count either way.
    /// </summary>
    public static bool HasJustHappened(this PhotonMessageInfo info) => !info.replayed && PhotonNetwork.time - info.timestamp <= LongestWay;

    /// <summary>
    /// Whether the sender's character is near a place. The height does not matter, because things that are dropped fall to the ground.
    /// </summary>
    /// <param name="distance">In metres.</param>
    public static bool IsFromNear(this PhotonMessageInfo info, Vector3 place, float distance) =>
        info.place is { } own && new Vector2(own.X - place.X, own.Z - place.Z).Length() <= distance + Tolerance;

    /// <inheritdoc cref="IsFromNear(PhotonMessageInfo, Vector3, float)"/>
    public static bool IsFromNear(this PhotonMessageInfo info, Box zone, float distance) =>
        info.place is { } own && info.IsFromNear(Vector3.Clamp(own, zone.Min, zone.Max), distance);
}
