namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>Stairs that begin at the height Floor and rise by Rise metres towards north, east, south or west.</summary>
public sealed class Stairs : Space
{
    public char Climb = 'N';
    public float Rise = 1.2f;

    /// <summary>The direction in which they climb, in degrees: 0 is north, 90 east.</summary>
    public float Yaw =>
        Climb switch
        {
            'N' => 0,
            'E' => 90,
            'S' => 180,
            _ => -90,
        };

    /// <summary>The width of the steps, and the length of the stairs seen from above.</summary>
    public (float Width, float Length) Size => Climb is 'N' or 'S' ? (Box.Width, Box.Depth) : (Box.Depth, Box.Width);

    /// <summary>The number of steps for a rise in metres.</summary>
    public static int StepsIn(float rise) => Math.Max(1, (int)MathF.Round(rise / .17f));

    public Stairs() => (Paving, Quiet) = (Paving.Stone, true);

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
