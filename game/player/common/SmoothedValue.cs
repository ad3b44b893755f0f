namespace Korvanth.Vashmere.Player;

/// <summary>A value that changes smoothly. Several controllers of a player share it.</summary>
public sealed class SmoothedValue<T>
{
    public T? target;
    public T? previousTarget;
    public T? value;
    public T? startValue;
    public float startTime;

    /// <summary>In seconds.</summary>
    public float duration = 0.1f;

    /// <summary>Starts a new change from the current value.</summary>
    public void Restart(float time)
    {
        startValue = value;
        startTime = time;
    }
}
