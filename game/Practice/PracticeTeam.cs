using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Practice;

/// <summary>
/// How the bots of a team share tasks without messages: all of them count the same bots in the same order. People are not
/// counted, because nobody knows what they are up to.
/// </summary>
internal static class PracticeTeam
{
    /// <summary>The bot's index among the bots of its team. It stays the same when one of them dies.</summary>
    public static int Rank(PlayerController own) => Members(own.Team).Count(other => other.actorID < own.OwnerActorId);

    public static IEnumerable<PhotonPlayer> Members(Team team) =>
        PhotonNetwork.playerList.Where(player => player.GetTeam() == team && player.IsBot());

    public static IEnumerable<PlayerController> Living(Team team) =>
        PlayerManager.Instance.Players.Where(player =>
            player.Team == team && player is { IsDead: false, Owner: { } owner } && owner.IsBot()
        );

    /// <summary>All living players of a team, bots and people. The match shows them to everybody.</summary>
    public static int CountLiving(Team team) =>
        PlayerManager.Instance.Players.Count(player => player.Team == team && player is { IsInstantiated: true, IsDead: false });

    /// <summary>Whether no other bot of the team is nearer to the place.</summary>
    public static bool IsNearest(PlayerController own, Vector3 place)
    {
        var away = Vector3.Distance(own.Transform.Position, place);
        return !Living(own.Team).Any(other => other != own && Vector3.Distance(other.Transform.Position, place) < away);
    }

    /// <summary>The middle of a team's spawn zone, or null if the level has none.</summary>
    public static Vector3? FindStart(Team team)
    {
        var zone = Scenes.FindAll<TeamSpawnZone>().FirstOrDefault(zone => zone.Team == team && zone is not BombSiteSpawnZone);
        return zone != null ? zone.CachedTransform.Position : null;
    }
}
