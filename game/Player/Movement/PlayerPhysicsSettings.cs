namespace Korvanth.Vashmere.Match;

/// <summary>Gravity and jumps of players. They are reset for every match, and some game modes change them.</summary>
public static class PlayerPhysicsSettings
{
    private static readonly PerApp<Settings> _settings = new(() => new Settings());

    /// <summary>Metres per second squared, downwards.</summary>
    public static float Gravity
    {
        get => _settings.Value.Gravity;
        set => _settings.Value.Gravity = value;
    }

    /// <summary>The upward speed at the start of a jump, in metres per second.</summary>
    public static float JumpSpeed
    {
        get => _settings.Value.JumpSpeed;
        set => _settings.Value.JumpSpeed = value;
    }

    /// <summary>Whether a jumping player shoots as accurately as a standing one.</summary>
    public static bool AccurateInAir
    {
        get => _settings.Value.AccurateInAir;
        set => _settings.Value.AccurateInAir = value;
    }

    /// <summary>Whether players are not slowed down by a landing.</summary>
    public static bool SkipLandingDelay
    {
        get => _settings.Value.SkipLandingDelay;
        set => _settings.Value.SkipLandingDelay = value;
    }

    public static void Reset() => _settings.Value = new Settings();

    private sealed class Settings
    {
        public float Gravity = 16;
        public float JumpSpeed = 6.2f;
        public bool AccurateInAir;
        public bool SkipLandingDelay;
    }
}
