namespace Korvanth.Vashmere.Weapons;

/// <summary>What is true of an item for everybody who carries it.</summary>
public abstract class InventoryParameters : DataAsset
{
    [Field]
    private WeaponId _id;

    [Field]
    private string _displayName = "";

    [Field]
    private int _cost;

    [Field]
    private int _movementRate = 250;

    [Field]
    private Team _weaponTeam;

    public WeaponId Id => _id;
    public int NumId => (int)_id;
    public string DisplayName => _displayName;
    public int Cost => _cost;

    /// <summary>How fast its carrier walks with it in hand; 250 is full speed.</summary>
    public int MovementRate => _movementRate;

    /// <summary>None: both sides may use it.</summary>
    public Team WeaponTeam => _weaponTeam;

    public bool IsAvailableFor(Team team) => _weaponTeam == Team.None || _weaponTeam == team;
}

public class WeaponParameters : InventoryParameters;
