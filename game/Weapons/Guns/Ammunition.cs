namespace Korvanth.Vashmere.Weapons;

/// <summary>The ammunition that a new gun comes with.</summary>
public sealed class Ammunition
{
    /// <summary>The number of rounds in a full magazine.</summary>
    [Field]
    private short _magazineCapacity;

    [Field]
    private short _capacity;

    public Ammunition() { }

    public Ammunition(int magazineCapacity, int capacity) => (_magazineCapacity, _capacity) = ((short)magazineCapacity, (short)capacity);

    public short MagazineCapacity => _magazineCapacity;

    /// <summary>The number of rounds in addition to those in the magazine.</summary>
    public short Capacity => _capacity;
}
