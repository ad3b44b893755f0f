namespace Korvanth.Engine;

/// <summary>Hides everything outside of its rectangle or circle, and ignores the pointer there.</summary>
[OnePerObject]
public sealed class Mask : CanvasPart
{
    public bool Round;

    /// <summary>The radius of the corners.</summary>
    public float Radius;
}
