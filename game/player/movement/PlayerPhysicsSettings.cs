namespace Korvanth.Vashmere.Match;

/// <summary>The physics of players. Every match resets it, and some modes change it.</summary>
public static class PlayerPhysicsSettings
{
    private static readonly PerApp<Settings> _settings = new(() => new Settings());

    /// <summary>Metres per second squared, downwards.</summary>
    public static float Gravity
    {
        get => _settings.Value.Gravity;
        set => _settings.Value.Gravity = value;
    }

    /// <summary>The initial speed of a jump in metres per second.</summary>
    public static float JumpSpeed
    {
        get => _settings.Value.JumpSpeed;
        set => _settings.Value.JumpSpeed = value;
    }

    /// <summary>Jumping does not make weapons less accurate.</summary>
    public static bool AccurateInAir
    {
        get => _settings.Value.AccurateInAir;
        set => _settings.Value.AccurateInAir = value;
    }

    /// <summary>A landing does not slow the player down.</summary>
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
