using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>Money that the local player has earned. Missions count it.</summary>
/// <param name="WeaponId">The weapon, if the money is for a kill.</param>
/// <param name="BombPlanted">Whether it is for planting the bomb.</param>
/// <param name="BombDefused">Whether it is for defusing the bomb.</param>
public sealed record MoneyEarnedArgs(
    int Amount,
    WeaponId WeaponId = default,
    bool BombPlanted = false,
    bool BombDefused = false,
    bool Kill = false
)
{
    public static MoneyEarnedArgs ForPlant(int amount) => new(amount, BombPlanted: true);

    public static MoneyEarnedArgs ForDefuse(int amount) => new(amount, BombDefused: true);

    public static MoneyEarnedArgs ForKill(int amount, WeaponId weaponId) => new(amount, weaponId, Kill: true);

    /// <summary>Creates the event for money that every player of the team gets.</summary>
    public static MoneyEarnedArgs ForRound(int amount) => new(amount);
}
