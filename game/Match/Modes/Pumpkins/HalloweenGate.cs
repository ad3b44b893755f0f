namespace Korvanth.Vashmere.Match.Pumpkins;

/// <summary>
/// A team's gate, a ring in the air. The other team scores by throwing pumpkins through it. Its name ends with its points.
/// </summary>
public sealed class HalloweenGate : Component
{
    private const string PlaneTemplate = "Match/Pumpkins/Plane";
    private const float PlaneSize = 200;

    [Field]
    private Team _team;

    /// <summary>In metres.</summary>
    [Field]
    private float _radius = 1;

    private Graphic? _plane;
    private float _progress;

    /// <summary>1 while the plane lights up, -1 while it fades.</summary>
    private int _direction;

    /// <summary>The team to which it belongs.</summary>
    public Team Team => _team;
    public float Radius => _radius;

    public int Points => Name.Length > 0 && Name[^1] is >= '1' and <= '3' ? Name[^1] - '0' : 0;

    /// <summary>Hides the gate in other modes on the same map.</summary>
    protected override void OnCreated()
    {
        if (!GameController.HasInstance || GameController.Instance is not PumpkinMayhemGameController)
            SceneObject.SetActive(false);
    }

    public void CreatePlane(float opacity)
    {
        var plane = Clone(ResourceLoader.Load<SceneObject>(PlaneTemplate), Transform);
        plane.Transform.LocalScale = new(_radius * 2 / PlaneSize);
        _plane = plane.GetComponentInChildren<Graphic>()!;
        _plane.Color = _plane.Color.WithAlpha(opacity);
        plane.GetComponentInChildren<Label>()!.Text = Points.ToString();
    }

    public void Flash() => _direction = 1;

    /// <summary>
    /// Updates the light once a frame. If there is another score while it fades, it lights up again from its current brightness.
    /// </summary>
    public void Animate(Curve opacity, float upSeconds, float downSeconds)
    {
        if (_direction == 0)
            return;
        _progress += Time.Delta * _direction / (_direction > 0 ? upSeconds : downSeconds);
        if (_progress >= 1)
            (_progress, _direction) = (1, -1);
        else if (_progress <= 0)
            (_progress, _direction) = (0, 0);
        _plane!.Color = _plane.Color.WithAlpha(opacity.Evaluate(_progress));
    }
}
