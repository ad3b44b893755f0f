using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A space where players walk. It is a room if Ceiling, its height in metres, is above 0.</summary>
public abstract class Space : PlanPiece
{
    public float Floor;
    public float Ceiling;
    public Paving Paving = Paving.Slabs;
    public TownPaint Paint = TownPaint.Cream; // of the walls inside
    public bool Quiet; // has no callout of its own

    public virtual float FloorAt(float x, float z) => Floor;

    public bool Touches(Space s) =>
        Box.X0 <= s.Box.X1 + .1f && Box.X1 >= s.Box.X0 - .1f && Box.Z0 <= s.Box.Z1 + .1f && Box.Z1 >= s.Box.Z0 - .1f;
}
