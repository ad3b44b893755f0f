namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>An open place: floor, and a ceiling when Ceiling is above 0 (metres above the floor).</summary>
public abstract class Space : PlanPiece
{
    public float Floor;
    public float Ceiling;
    public string Paving = "Paving";
    public string Paint = "Cream"; // of the walls inside
    public bool Quiet; // no callout of its own

    public virtual float FloorAt(float x, float z) => Floor;

    public bool Touches(Space s) =>
        Box.X0 <= s.Box.X1 + .1f && Box.X1 >= s.Box.X0 - .1f && Box.Z0 <= s.Box.Z1 + .1f && Box.Z1 >= s.Box.Z0 - .1f;
}
