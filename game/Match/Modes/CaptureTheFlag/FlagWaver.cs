namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>Moves a flag in the wind. On a player's back, it also moves by their speed.</summary>
public sealed class FlagWaver : Component
{
    private static readonly Vector3 _draught = new(0, 3, 0);

    /// <summary>The constant wind relative to the pole, in metres per second squared.</summary>
    [Field]
    private Vector3 _constantWind;

    /// <summary>The gusts. Sideways they blow from both sides.</summary>
    [Field]
    private Vector3 _randomWind;

    /// <summary>The shortest gust, in seconds.</summary>
    [Field]
    private float _randomIntervalMin = 1;

    /// <summary>The longest gust, in seconds.</summary>
    [Field]
    private float _randomIntervalMax = 2;

    private Cloth _cloth = null!;
    private Vector3 _gust;
    private float _gustEnd;

    protected override void OnStarted()
    {
        _cloth = GetComponentInChildren<Cloth>()!;
        ChangeGust();
    }

    protected override void OnFrame()
    {
        if (Transform.Parent != null)
        {
            _cloth.RandomAcceleration = _cloth.SteadyAcceleration = _draught;
            return;
        }
        if (Time.Now > _gustEnd)
            ChangeGust();
        _cloth.RandomAcceleration = Vector3.Zero;
        _cloth.SteadyAcceleration = Transform.TransformDirection(_constantWind + _gust);
    }

    private void ChangeGust()
    {
        _gustEnd = Time.Now + Rand.Range(_randomIntervalMin, _randomIntervalMax);
        _gust = new(Rand.Range(-_randomWind.X, _randomWind.X), Rand.Range(0, _randomWind.Y), Rand.Range(0, _randomWind.Z));
    }
}
