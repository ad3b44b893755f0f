using Korvanth.Workshop.Weapons;

namespace Korvanth.Vashmere.Weapons;

/// <summary>The parameters of an item in a match. They are the same for all players.</summary>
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
    public string DisplayName => WeaponResources.GetLook(_id) ?? _displayName;
    public int Cost => _cost;

    /// <summary>The player's speed while holding it. 250 is full speed.</summary>
    public int MovementRate => _movementRate;

    /// <summary>The team that can use it. None means both.</summary>
    public Team WeaponTeam => _weaponTeam;

    /// <summary>The pictures. They are found by the item's name.</summary>
    public WeaponSprites Sprites => field ??= new WeaponSprites(_id);

    public bool IsAvailableFor(Team team) => _weaponTeam == Team.None || _weaponTeam == team;

    /// <summary>Sets the values that come from the table of weapons.</summary>
    protected void Balance(WeaponId id, int cost, int movementRate, Team weaponTeam)
    {
        (_id, _cost, _movementRate, _weaponTeam) = (id, cost, movementRate, weaponTeam);
        if (_displayName.Length == 0)
            _displayName = id.ToString();
    }

    /// <summary>Changes the id and name and keeps all other values.</summary>
    internal void Rename(WeaponId id, string displayName) => (_id, _displayName) = (id, displayName);
}

/// <summary>The parameters of equipment that is worn or used but never held.</summary>
public sealed class EquipmentParameters : InventoryParameters;

/// <summary>The pictures of an item: white silhouettes from the side.</summary>
public sealed class WeaponSprites(WeaponId id)
{
    /// <summary>The outline of the item. The bomb has a sign instead, because its outline would be a mere block.</summary>
    public Sprite? Icon =>
        Assets.Load<Sprite>(id == WeaponId.Bomb ? "Icons/Bomb" : Arsenal.IconPathOf(WeaponResources.GetLook(id) ?? id.ToString()));

    /// <summary>The picture for rows that show several items side by side.</summary>
    public Sprite? Line => Icon;
}
