namespace Korvanth.Engine;

/// <summary>Hides what lies below its object and outside of its rectangle, or of the circle within; the pointer does not reach it there either.</summary>
[OnePerObject]
public sealed class Mask : CanvasPart
{
    public bool Round;

    /// <summary>For round corners.</summary>
    public float Radius;
}
