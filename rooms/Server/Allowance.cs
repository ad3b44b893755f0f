namespace Korvanth.Rooms.Server;

/// <summary>So much a second, after a stock that fills up again while it is not used.</summary>
internal struct Allowance(double perSecond, double stock)
{
    private double _taken;
    private double _at;

    /// <summary>False when there is not enough left.</summary>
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
