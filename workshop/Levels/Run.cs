using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>A stretch of a wall, seen from the front. StreetWall and Facades decorate it.</summary>
public sealed class Run
{
    public Matrix4x4 Frame;
    public float Length;
    public float Height;
    public House House = null!;
    public Space? Before; // the space in front of the wall; null above roofs
    public readonly List<Hole> Openings = [];
    public readonly List<Hole> Kept = []; // places for signs, where there are no windows
    public Func<float, float> Floor = _ => 0; // the height of the ground along the wall
    public readonly List<float> Joints = []; // where the height of the ground changes
}
