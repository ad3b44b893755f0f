/*
 * Derives the turning rate, the start of input and an average speed from successive samples of a
 * player's movement. Restart sets the starting values, then Track takes one sample per step, and
 * the properties and TryAverageSpeed describe the samples accepted so far. A step that Track
 * refuses leaves all of them as they were.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Tracks the recent input and the real speed of a player in the air.</summary>
public sealed class AirInputTracker
{
    private const float InputStartThreshold = 0.2f;
    private const int Remembered = 3;

    private static readonly Log _log = Log.GetLogger(nameof(AirInputTracker));

    /// <summary>
    /// Track adds before it removes, so the queue briefly holds one more than Remembered.
    /// </summary>
    private readonly Queue<float> _recentSpeeds = new(Remembered + 1);
    private float _lastYaw;
    private float _lastUpdateTime;
    private float _lastInputMagnitude;

    /// <summary>The speed of the view to the sides in degrees per second.</summary>
    public float YawRate { get; private set; }

    /// <summary>Whether the movement input has started in this step.</summary>
    public bool InputStarted { get; private set; }

    /// <summary>
    /// The magnitude is passed in so that input already held at this moment does not count as
    /// started in the first step.
    /// </summary>
    public void Restart(float yaw, float inputMagnitude)
    {
        _recentSpeeds.Clear();
        (_lastYaw, _lastUpdateTime, _lastInputMagnitude) = (yaw, 0, inputMagnitude);
        (YawRate, InputStarted) = (0, false);
    }

    public void Track(float yaw, TranslationData data, float deltaTime, float now)
    {
        if (Math.Abs(deltaTime) < float.Epsilon)
        {
            _log.Error("DeltaTime can't be 0");
            return;
        }
        if (Math.Abs(now - _lastUpdateTime) < float.Epsilon)
        {
            _log.Error("Can't call in same frame");
            return;
        }
        // Turning from 10 to 13 degrees in 0.02 seconds gives 150.
        YawRate = (yaw - _lastYaw) / deltaTime;
        var magnitude = data.input.Length();
        InputStarted = _lastInputMagnitude < InputStartThreshold && magnitude > InputStartThreshold;
        _recentSpeeds.Enqueue(data.HorizontalSpeed());
        if (_recentSpeeds.Count > Remembered)
            _recentSpeeds.Dequeue();
        (_lastInputMagnitude, _lastYaw, _lastUpdateTime) = (magnitude, yaw, now);
    }

    public bool TryAverageSpeed(out float speed)
    {
        speed = 0;
        // Until three samples exist, the result is false and the speed 0. After that, speeds of 3,
        // 6 and 9 add up as 1 + 2 + 3 = 6.
        if (_recentSpeeds.Count < Remembered)
            return false;
        foreach (var recent in _recentSpeeds)
            speed += recent / Remembered;
        return true;
    }
}
