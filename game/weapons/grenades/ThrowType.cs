namespace Korvanth.Vashmere.Weapons;

/// <summary>How a grenade leaves the hand. The numbers travel.</summary>
public enum ThrowType
{
    Near,
    Far,
}
