namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Steps that climb by Rise towards north, east, south or west, starting at Floor.</summary>
public sealed class Stairs : Space
{
    public char Climb = 'N';
    public float Rise = 1.2f;

    /// <summary>How many steps are built for a rise.</summary>
    public static int StepsIn(float rise) => Math.Max(1, (int)MathF.Round(rise / .17f));

    public Stairs() => (Paving, Quiet) = ("Stone", true);

    public override float FloorAt(float x, float z) =>
        Floor
        + Rise
            * Math.Clamp(
                Climb switch
                {
                    'N' => (z - Box.Z0) / Box.Depth,
                    'S' => (Box.Z1 - z) / Box.Depth,
                    'E' => (x - Box.X0) / Box.Width,
                    _ => (Box.X1 - x) / Box.Width,
                },
                0,
                1
            );
}
