namespace Korvanth.Vashmere.Weapons;

/// <summary>The settings of an item that all its owners share.</summary>
public abstract class InventoryParameters : DataAsset
{
    [Field]
    private WeaponId _id;

    /// <summary>The name that players see.</summary>
    [Field]
    private string _displayName = "";

    /// <summary>The price in the buy menu.</summary>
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

    /// <summary>The speed of a player with the item in hand. 250 is full speed.</summary>
    public int MovementRate => _movementRate;

    /// <summary>None for both teams.</summary>
    public Team WeaponTeam => _weaponTeam;

    /// <summary>Derived from the item's name.</summary>
    public WeaponSprites Sprites => field ??= new WeaponSprites(_id);

    public bool IsAvailableFor(Team team) => _weaponTeam == Team.None || _weaponTeam == team;

    /// <summary>Sets the values of items that are defined in a table.</summary>
    protected void Balance(WeaponId id, int cost, int movementRate, Team weaponTeam)
    {
        (_id, _cost, _movementRate, _weaponTeam) = (id, cost, movementRate, weaponTeam);
        if (_displayName.Length == 0)
            _displayName = id.ToString();
    }

    /// <summary>Gives a copy another name.</summary>
    internal void Rename(WeaponId id, string displayName) => (_id, _displayName) = (id, displayName);
}

/// <summary>Equipment that the player wears or uses, but never holds.</summary>
public sealed class EquipmentParameters : InventoryParameters;

/// <summary>The icons of an item: white, seen from the side.</summary>
public sealed class WeaponSprites(WeaponId id)
{
    public Sprite? Icon => Assets.Load<Sprite>($"Icons/Weapons/{id}");

    /// <summary>For lists of several items.</summary>
    public Sprite? Line => Icon;
}
