namespace Korvanth.Engine.Animation;

/// <summary>What a motion can know about its animator.</summary>
internal sealed class Situation
{
    /// <summary>The values of all parameters as floats.</summary>
    public float[] Values = [];

    /// <summary>
    /// The real velocity of the model in metres per second, to the right and forwards. The input would change in steps and make the feet
    /// slide.
    /// </summary>
    public Vector2 Velocity;

    /// <summary>True for the first-person view.</summary>
    public bool InFirstPerson;
}
