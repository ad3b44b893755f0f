namespace Korvanth.Rooms.Server;

/// <summary>Limits a rate: a constant amount per second, and a reserve that refills while it is not used.</summary>
internal struct Allowance(double perSecond, double stock)
{
    private double _taken;
    private double _at;

    /// <summary>Returns false if not enough is left.</summary>
    public bool Take(double amount, double now)
    {
        _taken = Math.Max(0, _taken - (now - _at) * perSecond);
        _at = now;
        if (_taken + amount > stock)
            return false;
        _taken += amount;
        return true;
    }
}
