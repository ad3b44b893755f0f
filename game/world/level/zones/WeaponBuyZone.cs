namespace Korvanth.Vashmere.LevelDesign;

/// <summary>An area where a team can buy weapons.</summary>
public sealed class WeaponBuyZone : LevelZone
{
    [Field]
    private Team _team;

    public Team Team => _team;
}
