namespace Korvanth.Engine.Animation;

/// <summary>A folding knife. With two handles the first one is in the hand, and the second one is attached to the blade.</summary>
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

    /// <param name="degrees">0 for open, 180 for closed.</param>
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
