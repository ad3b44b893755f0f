namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>Lets a flag wave: in gusts at its base, and against the movement of its carrier.</summary>
public sealed class FlagWaver : Component
{
    private static readonly Vector3 _draught = new(0, 3, 0);

    /// <summary>The steady wind in metres per second squared, relative to the pole.</summary>
    [Field]
    private Vector3 _constantWind;

    /// <summary>The strength of gusts. They blow from both sides.</summary>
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
