namespace Korvanth.Vashmere.Player;

/// <summary>A training dummy was killed.</summary>
/// <param name="ArmorEnabled">Whether it wore armour.</param>
/// <param name="IsHeadShot">Whether the head was hit. The neck does not count.</param>
public sealed record DummyKillEvent(NetworkMessage HitData, bool ArmorEnabled, bool IsHeadShot);
