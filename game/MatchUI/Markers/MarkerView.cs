namespace Korvanth.Vashmere.Markers;

/// <summary>A marker on the screen. The views are reused for different objects.</summary>
public abstract class MarkerView : Component
{
    private const float DistanceUnit = 100;

    /// <summary>The opacity by distance, in hundreds of metres.</summary>
    [Field]
    public Curve AlphaDistancingCurve = Curve.One;

    [Field]
    public Curve SizeDistancingCutve = Curve.One;

    protected float AlphaFactor { get; set; }
    protected float SizeFactor { get; private set; } = 1;

    /// <summary>Returns how many markers can be visible at once.</summary>
    public abstract int GetPoolSize();

    public virtual Type GetViewType() => GetType();

    /// <summary>Called when the view gets or loses an object.</summary>
    public abstract void SetActive(bool active);

    public virtual void SetScreenPosition(Vector3 position) => this.CanvasRect.AnchoredPosition = new(position.X, position.Y);

    /// <param name="distance">In metres.</param>
    public virtual void SetObjectDistance(float distance)
    {
        AlphaFactor = AlphaDistancingCurve.Evaluate(distance / DistanceUnit);
        SizeFactor = SizeDistancingCutve.Evaluate(distance / DistanceUnit);
    }
}
