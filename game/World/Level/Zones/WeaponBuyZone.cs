namespace Korvanth.Vashmere.LevelDesign;

/// <summary>The zone in which a team can buy weapons.</summary>
public sealed class WeaponBuyZone : LevelZone
{
    [Field]
    private Team _team;

    public Team Team => _team;
}
