namespace Korvanth.Vashmere.Weapons;

/// <summary>How a grenade is thrown. The numbers are sent.</summary>
public enum ThrowType
{
    Near,
    Far,
}
