namespace Korvanth.Vashmere.Markers;

/// <summary>A sign on the screen. It is used again and again, for one thing of the world at a time.</summary>
public abstract class MarkerView : Component
{
    private const float DistanceUnit = 100;

    /// <summary>Over hundreds of metres.</summary>
    [Field]
    public Curve AlphaDistancingCurve = Curve.One;

    [Field]
    public Curve SizeDistancingCutve = Curve.One;

    protected float AlphaFactor { get; set; }
    protected float SizeFactor { get; private set; } = 1;

    /// <summary>So many can be seen at once.</summary>
    public abstract int GetPoolSize();

    public virtual Type GetViewType() => GetType();

    /// <summary>It has got a thing, or lost it.</summary>
    public abstract void SetActive(bool active);

    public virtual void SetScreenPosition(Vector3 position) => this.CanvasRect.AnchoredPosition = new(position.X, position.Y);

    /// <param name="distance">In metres.</param>
    public virtual void SetObjectDistance(float distance)
    {
        AlphaFactor = AlphaDistancingCurve.Evaluate(distance / DistanceUnit);
        SizeFactor = SizeDistancingCutve.Evaluate(distance / DistanceUnit);
    }
}
