namespace Korvanth.Vashmere.Player;

/// <summary>A value that several components of a player share. It changes smoothly.</summary>
public sealed class SmoothedValue<T>
{
    public T? target;
    public T? previousTarget;
    public T? value;
    public T? startValue;
    public float startTime;

    /// <summary>In seconds.</summary>
    public float duration = 0.1f;

    /// <summary>Starts a new transition from the current value.</summary>
    public void Restart(float time)
    {
        startValue = value;
        startTime = time;
    }
}
