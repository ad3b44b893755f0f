namespace Korvanth.Vashmere.Weapons;

/// <summary>A gun's initial ammunition.</summary>
public sealed class Ammunition
{
    /// <summary>Rounds in a full magazine.</summary>
    [Field]
    private short _magazineCapacity;

    [Field]
    private short _capacity;

    public Ammunition() { }

    public Ammunition(int magazineCapacity, int capacity) => (_magazineCapacity, _capacity) = ((short)magazineCapacity, (short)capacity);

    public short MagazineCapacity => _magazineCapacity;

    /// <summary>The rounds in reserve.</summary>
    public short Capacity => _capacity;
}
