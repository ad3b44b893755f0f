namespace Korvanth.Vashmere.Weapons;

/// <summary>Numbers that several rules share.</summary>
public static class GameplayConstants
{
    public const float PercentScale = 100;
    public const float SecondsPerMinute = 60;

    /// <summary>How fast accuracy follows what its owner does, per second.</summary>
    public const float BlendSpeed = 20;

    /// <summary>Health and armour end here.</summary>
    public const int ZeroAmount = 0;

    /// <summary>Of a progress: it is complete.</summary>
    public const float UnitAmount = 1;

    /// <summary>Metres below a hand within which a bomb finds its ground.</summary>
    public const float BombGroundRayLength = 2;
}
