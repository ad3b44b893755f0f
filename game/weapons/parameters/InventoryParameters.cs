namespace Korvanth.Vashmere.Weapons;

/// <summary>What is true of an item for everybody who carries it.</summary>
public abstract class InventoryParameters : DataAsset
{
    [Field]
    private WeaponId _id;

    /// <summary>Its name as players read it.</summary>
    [Field]
    private string _displayName = "";

    /// <summary>Money for one in the buy menu.</summary>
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

    /// <summary>Its pictures follow from its name.</summary>
    public WeaponSprites Sprites => field ??= new WeaponSprites(_id);

    public bool IsAvailableFor(Team team) => _weaponTeam == Team.None || _weaponTeam == team;

    /// <summary>For items whose numbers stand in a table.</summary>
    protected void Balance(WeaponId id, int cost, int movementRate, Team weaponTeam)
    {
        (_id, _cost, _movementRate, _weaponTeam) = (id, cost, movementRate, weaponTeam);
        if (_displayName.Length == 0)
            _displayName = id.ToString();
    }

    /// <summary>The same in everything else, under another name.</summary>
    internal void Rename(WeaponId id, string displayName) => (_id, _displayName) = (id, displayName);
}

/// <summary>What one wears or uses, but never holds.</summary>
public sealed class EquipmentParameters : InventoryParameters;

/// <summary>How an item is drawn on screens: in white, seen from its side.</summary>
public sealed class WeaponSprites(WeaponId id)
{
    public Sprite? Icon => Assets.Load<Sprite>($"Icons/Weapons/{id}");

    /// <summary>For rows that show several items one beside the other.</summary>
    public Sprite? Line => Icon;
}
