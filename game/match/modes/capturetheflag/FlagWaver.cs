namespace Korvanth.Vashmere.Match.CaptureTheFlag;

/// <summary>The wind in a flag: gusts where it stands, and the draught of running on somebody's back.</summary>
public sealed class FlagWaver : Component
{
    private static readonly Vector3 _draught = new(0, 3, 0);

    /// <summary>The steady wind, in metres per second squared, seen from the pole.</summary>
    [Field]
    private Vector3 _constantWind;

    /// <summary>Across it blows from both sides.</summary>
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
