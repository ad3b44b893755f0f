namespace Korvanth.Vashmere.Player;

/// <summary>A player who has died: their pose and speed at that moment.</summary>
public sealed class RagdollSpawnInfo
{
    /// <param name="name">Name of the player's object: team and skin.</param>
    public RagdollSpawnInfo(int playerId, string name, BipedMap bipedMap, Vector3 velocity)
    {
        (this.playerId, this.bipedMap, this.velocity) = (playerId, bipedMap, velocity);
        (team, characterId) = PlayerAssets.ParsePlayerId(name);
    }

    public int playerId { get; }
    public Team team { get; }
    public string characterId { get; }
    public BipedMap bipedMap { get; }
    public Vector3 velocity { get; }
}
