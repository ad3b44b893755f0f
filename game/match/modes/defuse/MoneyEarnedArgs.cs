using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Match.Defuse;

/// <summary>Money that the local player has earned. Missions count it.</summary>
/// <param name="WeaponId">The weapon of a kill.</param>
/// <param name="BombPlanted">The player has planted the bomb.</param>
/// <param name="BombDefused">The player has defused the bomb.</param>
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

    /// <summary>Money for every player of the team.</summary>
    public static MoneyEarnedArgs ForRound(int amount) => new(amount);
}
