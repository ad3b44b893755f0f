namespace Korvanth.Vashmere.Weapons;

/// <summary>Constants that several rules share.</summary>
public static class GameplayConstants
{
    public const float PercentScale = 100;
    public const float SecondsPerMinute = 60;

    /// <summary>How fast the accuracy adapts to the player's movement, per second.</summary>
    public const float BlendSpeed = 20;

    /// <summary>The amount at which health and armour are used up.</summary>
    public const int ZeroAmount = 0;

    /// <summary>The value of a completed progress.</summary>
    public const float UnitAmount = 1;

    /// <summary>How far below the hand the ground for the bomb may be, in metres.</summary>
    public const float BombGroundRayLength = 2;
}
