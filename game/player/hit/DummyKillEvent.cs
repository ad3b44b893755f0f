namespace Korvanth.Vashmere.Player;

/// <summary>A killed training dummy.</summary>
/// <param name="ArmorEnabled">The dummy wore armour.</param>
/// <param name="IsHeadShot">Hits on the neck do not count as headshots here.</param>
public sealed record DummyKillEvent(NetworkMessage HitData, bool ArmorEnabled, bool IsHeadShot);
