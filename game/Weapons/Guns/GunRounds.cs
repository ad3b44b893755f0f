namespace Korvanth.Vashmere.Weapons;

/// <summary>The rounds in a gun's magazine and in the player's reserve.</summary>
public sealed class GunRounds(Ammunition ammunition)
{
    private const float LowShare = 0.25f;

    private short _reserve;

    public short Magazine { get; set; }

    /// <summary>The rounds in reserve. The number never changes while the reserve is infinite.</summary>
    public short Reserve
    {
        get => InfiniteReserve ? ammunition.Capacity : _reserve;
        set => _reserve = InfiniteReserve ? _reserve : value;
    }

    public bool InfiniteReserve { get; set; }
    public bool InfiniteMagazine { get; set; }
    public bool IsMagazineFull => Magazine == ammunition.MagazineCapacity;
    public bool IsLow => Magazine <= (int)(ammunition.MagazineCapacity * LowShare);

    /// <summary>Resets the rounds to those of a new gun.</summary>
    public void Fill() => (Magazine, _reserve) = (ammunition.MagazineCapacity, ammunition.Capacity);

    public void Fire()
    {
        if (!InfiniteMagazine)
            Magazine--;
    }

    /// <summary>Puts in a full magazine. The rounds of the old one go back to the reserve. A second call changes nothing.</summary>
    public void ChangeMagazine()
    {
        var all = Reserve + Magazine;
        Magazine = (short)Math.Min(ammunition.MagazineCapacity, all);
        Reserve = (short)(all - Magazine);
    }

    public void InsertRound()
    {
        Magazine++;
        Reserve--;
    }
}
