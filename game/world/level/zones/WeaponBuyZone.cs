namespace Korvanth.Vashmere.LevelDesign;

/// <summary>Where a side may buy weapons.</summary>
public sealed class WeaponBuyZone : LevelZone
{
    [Field]
    private Team _team;

    public Team Team => _team;
}
