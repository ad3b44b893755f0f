namespace Korvanth.Vashmere.Player;

/// <summary>A training dummy has fallen.</summary>
/// <param name="ArmorEnabled">It wore armour.</param>
/// <param name="IsHeadShot">The neck does not count here.</param>
public sealed record DummyKillEvent(NetworkMessage HitData, bool ArmorEnabled, bool IsHeadShot);
