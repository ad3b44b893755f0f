namespace Korvanth.Vashmere.Weapons;

/// <summary>Constants that several classes share.</summary>
public static class GameplayConstants
{
    public const float PercentScale = 100;
    public const float SecondsPerMinute = 60;

    /// <summary>How fast the accuracy adapts to the player's movement, per second.</summary>
    public const float BlendSpeed = 20;

    /// <summary>The least health and armour.</summary>
    public const int ZeroAmount = 0;

    /// <summary>The value of a complete progress.</summary>
    public const float UnitAmount = 1;

    /// <summary>Metres below the hand in which the bomb finds the ground.</summary>
    public const float BombGroundRayLength = 2;
}
