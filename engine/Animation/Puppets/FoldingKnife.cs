namespace Korvanth.Engine.Animation;

/// <summary>
/// A blade that turns over the hand into its handle. Where there are two handles the first lies in the hand; the second hangs on the blade
/// and turns as far again.
/// </summary>
internal sealed class FoldingKnife
{
    private readonly Transform? _tail;
    private readonly Vector3 _pin;
    private readonly Vector3 _bladePlace;
    private readonly Vector3 _tailPlace;
    private float _degrees;

    public FoldingKnife(Transform blade, Transform? held, Transform? tail)
    {
        (Blade, _tail) = (blade, tail);
        _bladePlace = blade.LocalPosition;
        _pin = held?.LocalPosition ?? _bladePlace;
        _tailPlace = tail?.LocalPosition ?? _pin;
    }

    public Transform Blade { get; }

    /// <param name="degrees">0 open, 180 closed</param>
    public void Fold(float degrees)
    {
        if (degrees == _degrees || Blade.IsGone)
            return;
        _degrees = degrees;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -float.DegreesToRadians(degrees));
        Blade.SetLocal(Around(turn, _bladePlace), turn);
        if (_tail is { IsGone: false })
            _tail.SetLocal(Around(turn, _tailPlace), turn * turn);
    }

    private Vector3 Around(Quaternion turn, Vector3 place) => _pin + Vector3.Transform(place - _pin, turn);
}
