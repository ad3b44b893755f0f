using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>A stretch of a wall, seen from the front. StreetWall and Facades decorate it.</summary>
public sealed class Run
{
    /// <summary>The lower left corner.</summary>
    public Matrix4x4 Frame;
    public float Length;
    public float Height;
    public House House = null!;

    /// <summary>The space in front of the wall. Null above roofs.</summary>
    public Space? Before;
    public readonly List<Hole> Openings = [];

    /// <summary>Places for signs, where there are no windows.</summary>
    public readonly List<Hole> Kept = [];

    /// <summary>The ground in front of the wall, from left to right.</summary>
    public readonly List<Slope> Ground = [];

    /// <summary>The height of the ground at a place along the wall, above its lower edge.</summary>
    public float Floor(float x) =>
        Ground.Count == 0 ? 0 : Ground[Math.Max(0, Ground.FindLastIndex(slope => slope.From <= x))].At(x) - Frame.M42;
}

/// <summary>A part of the ground along a wall, and its height at both ends.</summary>
public readonly record struct Slope(float From, float To, float First, float Last)
{
    public float At(float x) => float.Lerp(First, Last, Math.Clamp((x - From) / Math.Max(.01f, To - From), 0, 1));
}
