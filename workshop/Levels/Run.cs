using Korvanth.Workshop.Buildings;
using Korvanth.Workshop.Levels.Pieces;

namespace Korvanth.Workshop.Levels;

/// <summary>The face of a wall as somebody in front of it sees it: what StreetWall and Facades decorate.</summary>
public sealed class Run
{
    public Matrix4x4 Frame;
    public float Length;
    public float Height;
    public House House = null!;
    public Space? Before; // the place in front of it; null on roofs
    public readonly List<Hole> Openings = [];
    public readonly List<Hole> Kept = []; // where signs hang: no windows there
    public Func<float, float> Floor = _ => 0; // height of the ground along it
    public readonly List<float> Joints = []; // where that ground changes
}
