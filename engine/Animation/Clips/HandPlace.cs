namespace Korvanth.Engine.Animation;

/// <summary>Where a hand is.</summary>
public enum HandPlace
{
    Grip,

    /// <summary>Left hand only.</summary>
    Magazine,
    Bolt,

    /// <summary>At the belt; left hand only.</summary>
    Pouch,

    /// <summary>Held before the chest.</summary>
    Free,
}

/// <summary>What the fingers do.</summary>
public enum HandShape
{
    Grip,
    Trigger,
    Open,
    Rest,
    Pinch,
    Fist,
    Point,
}

internal static class Hands
{
    public static readonly HandPlace[] LeftPlaces = [HandPlace.Grip, HandPlace.Magazine, HandPlace.Bolt, HandPlace.Pouch, HandPlace.Free];
    public static readonly HandPlace[] RightPlaces = [HandPlace.Grip, HandPlace.Bolt, HandPlace.Free];

    /// <summary>Fingers, first finger, thumb: 0 straight, 1 closed. The thumb's 1 lies along the barrel.</summary>
    public static Vector3 Closed(HandShape shape) =>
        shape switch
        {
            HandShape.Grip => new(0.84f, 0.84f, 1),
            HandShape.Trigger => new(1, 0.40f, 0),
            HandShape.Open => new(0.16f, 0.10f, 0.75f),
            HandShape.Rest => new(0.50f, 0.42f, 0.35f),
            HandShape.Pinch => new(0.72f, 0.62f, 0),
            HandShape.Fist => new(1.06f, 1.06f, 0),
            _ => new(1.04f, 0.10f, 0),
        };
}
