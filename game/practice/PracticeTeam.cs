using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// Lets the bots of a team share tasks without messages: all of them count the same players in the same order. Players are not counted,
/// because nobody knows their plans.
/// </summary>
internal static class PracticeTeam
{
    /// <summary>The index of the player among the bots of the team. It does not change when a bot dies.</summary>
    public static int Rank(PlayerController own) => Members(own.Team).Count(other => other.actorID < own.OwnerActorId);

    public static IEnumerable<PhotonPlayer> Members(Team team) =>
        PhotonNetwork.playerList.Where(player => player.GetTeam() == team && player.IsBot());

    public static IEnumerable<PlayerController> Living(Team team) =>
        PlayerManager.Instance.Players.Where(player =>
            player.Team == team && player is { IsDead: false, Owner: { } owner } && owner.IsBot()
        );

    /// <summary>No other bot of the team is nearer.</summary>
    public static bool IsNearest(PlayerController own, Vector3 place)
    {
        var away = Vector3.Distance(own.Transform.Position, place);
        return !Living(own.Team).Any(other => other != own && Vector3.Distance(other.Transform.Position, place) < away);
    }

    /// <summary>The team's spawn zone. Null if the level has none.</summary>
    public static Vector3? FindStart(Team team)
    {
        var zone = Scenes.FindAll<TeamSpawnZone>().FirstOrDefault(zone => zone.Team == team && zone is not BombSiteSpawnZone);
        return zone != null ? zone.CachedTransform.Position : null;
    }
}
