namespace Korvanth.Vashmere.Player;

/// <summary>A value that several sides of a player share, with room for a passage from one to the next.</summary>
public sealed class SmoothedValue<T>
{
    public T? target;
    public T? previousTarget;
    public T? value;
    public T? startValue;
    public float startTime;

    /// <summary>Seconds.</summary>
    public float duration = 0.1f;

    /// <summary>A new passage begins at the present value.</summary>
    public void Restart(float time)
    {
        startValue = value;
        startTime = time;
    }
}
