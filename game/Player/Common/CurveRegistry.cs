namespace Korvanth.Vashmere.Player;

/// <summary>Finds curves by id. The first curve with an id is kept, so all players share it.</summary>
public static class CurveRegistry
{
    private static readonly Log _log = Log.GetLogger(nameof(CurveRegistry));
    private static readonly PerApp<Dictionary<int, CurvedValue>> _curves = new(() => []);

    public static void Register(CurvedValue curve)
    {
        if (curve.id < 0)
            _log.Error("Curve Id can not be less than 0");
        else
            _curves.Value.TryAdd(curve.id, curve);
    }

    public static CurvedValue? Get(int id)
    {
        if (_curves.Value.TryGetValue(id, out var curve))
            return curve;
        _log.Error(id < 0 ? $"Curve Id {id} can not be less than 0" : $"Curve Not Found. Id: {id}");
        return null;
    }
}
