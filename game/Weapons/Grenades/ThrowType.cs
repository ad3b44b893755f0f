namespace Korvanth.Vashmere.Weapons;

/// <summary>How a grenade is thrown. Messages contain the numbers, so don't change them.</summary>
public enum ThrowType
{
    Near,
    Far,
}
