using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Items;

/// <summary>Shares each player's gloves with the other players in the room. A player can have different gloves for each team.</summary>
public static class GlovesPlayerProperties
{
    extension(PhotonPlayer player)
    {
        /// <summary>The gloves for the player's current team. <see cref="InventoryId.None"/> means the default gloves.</summary>
        public InventoryId GetGlovesId() =>
            player.CustomProperties.TryGetNonNullValue(KeyOf(player.GetTeam()), out var id) && id is int number
                ? (InventoryId)number
                : InventoryId.None;

        public void SetGlovesId(InventoryId id) => player.SetCustomProperties(new() { [KeyOf(player.GetTeam())] = (int)id });

        public void SetGlovesIds(Dictionary<Team, InventoryId> gloves)
        {
            var changes = new Hashtable();
            foreach (var (team, id) in gloves)
                changes[KeyOf(team)] = (int)id;
            player.SetCustomProperties(changes);
        }
    }

    private static string KeyOf(Team team) => $"glovesId_{team}";
}
