namespace Korvanth.Engine.Animation;

/// <summary>What a motion may know of the animator that plays it.</summary>
internal sealed class Situation
{
    /// <summary>Of the graph's parameters; whole numbers and switches too.</summary>
    public float[] Values = [];

    /// <summary>Of the model itself, to the right and ahead in metres per second. What the controls ask for comes in steps and would make feet slide.</summary>
    public Vector2 Velocity;

    /// <summary>Seen by its owner, not by others.</summary>
    public bool InFirstPerson;
}
