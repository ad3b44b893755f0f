using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Player;

/// <summary>Knows which record belongs to which kind of weapon.</summary>
public static class WeaponStateFactory
{
    public static WeaponSnapshot CreateState(WeaponType type) =>
        type switch
        {
            WeaponType.Knife => new KnifeSnapshot(),
            _ => throw new NotSupportedException($"{type} snapshot not found"),
        };
}
