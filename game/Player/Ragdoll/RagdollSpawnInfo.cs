namespace Korvanth.Vashmere.Player;

/// <summary>The pose and speed of a player at the moment of death.</summary>
public sealed class RagdollSpawnInfo
{
    /// <param name="name">The name of the player's object. It contains team and skin.</param>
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
