namespace Korvanth.Vashmere.Player;

/// <summary>Whose body falls, and how he stood and ran when he died.</summary>
public sealed class RagdollSpawnInfo
{
    /// <param name="name">Of his object: side and skin.</param>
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
