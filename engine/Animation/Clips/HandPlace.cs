namespace Korvanth.Engine.Animation;

/// <summary>The position of a hand.</summary>
public enum HandPlace
{
    Grip,

    /// <summary>Only for the left hand.</summary>
    Magazine,
    Bolt,

    /// <summary>At the belt. Only for the left hand.</summary>
    Pouch,

    /// <summary>In front of the chest.</summary>
    Free,
}

/// <summary>The shape of the fingers.</summary>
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

    /// <summary>
    /// How far the fingers, the index finger and the thumb are closed, from 0 to 1. A closed thumb lies along the barrel.
    /// </summary>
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
