/*
 * Draws a water wheel and the channel that feeds it, and builds matching solid boxes. The code
 * lays the axle along z, so the wheel turns in the x-y plane and the channel runs off towards +x.
 * Draw builds the wheel from turned segments around the axle, then Water adds the channel, its
 * water and its supports. The constants tie both to Shapes.
 */
namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A water wheel as high as a house. Its axis lies along x, and a wooden channel brings water from behind.</summary>
public sealed class MillWheel : Piece
{
    /// <summary>The length of the channel in metres.</summary>
    public float Channel = 6;

    private const float Radius = 2.3f;
    private const float Wide = 0.9f;
    private const float Axle = 2.15f;
    /// <summary>
    /// The channel lies .25 above the top of the wheel: 2.15 + 2.3 + .25 = 4.7.
    /// </summary>
    private const float Trough = Axle + Radius + 0.25f;

    public override void Draw(Solid s, Level level)
    {
        s.Push(Place.At(0, Axle, 0));
        s.Paint(Mat.Wood, "#6B4A2E");
        s.Rod(new(0, 0, -Wide), new(0, 0, Wide), 0.16f, 0.16f, 10);
        const int paddles = 14;
        for (int i = 0; i < paddles; i++)
        {
            s.Push(Place.At(0, 0, 0, 0, 0, i * 360f / paddles));
            s.Paint(Mat.Wood, i % 2 == 0 ? "#8A6238" : "#7A5434");
            s.Box(0, Radius - 0.22f, 0, 0.05f, 0.5f, Wide - 0.1f);
            s.Paint(Mat.Wood, "#6B4A2E");
            // The straight distance between neighbouring paddles at the rim, about 1.02, plus .04
            // so that the rim boards overlap.
            float chord = 2 * Radius * MathF.Sin(MathF.PI / paddles) + 0.04f;
            foreach (float z in new[] { -Wide / 2, Wide / 2 })
            {
                // Half a step further, so each rim board sits between two paddles. The spoke below
                // comes after the pop and lines up with its paddle.
                s.Push(Place.At(0, 0, 0, 0, 0, 180f / paddles));
                s.Box(0, Radius - 0.08f, z, chord, 0.16f, 0.07f);
                s.Box(0, Radius - 0.46f, z, chord * 0.82f, 0.12f, 0.07f);
                s.Pop();
                if (i % 2 == 0)
                    s.Box(0, Radius / 2, z, 0.1f, Radius, 0.08f, 0, "TB");
            }
            s.Pop();
        }
        s.Pop();
        Water(s);
    }

    /// <summary>
    /// Works in the piece's own space, so it must run after Draw has popped the axle's place.
    /// </summary>
    private void Water(Solid s)
    {
        float middle = 0.3f + Channel / 2;
        s.Paint(Mat.Wood, "#8A6238");
        s.Box(middle, Trough, 0, Channel, 0.07f, 0.8f, 0.01f);
        foreach (float z in new[] { -0.42f, 0.42f })
            s.Box(middle, Trough + 0.16f, z, Channel, 0.36f, 0.06f, 0.01f);
        s.Paint(Mat.Plain, "#5E93A0", 0.9f);
        s.Box(middle, Trough + 0.14f, 0, Channel, 0.04f, 0.76f, 0, "BRLFN");
        s.Box(0.26f, Trough - 0.5f, 0, 0.05f, 1.3f, 0.6f, 0, "TB");
        s.Paint(Mat.Wood, "#6B4A2E");
        // Supports stand at 2.9 and 5.8 for a Channel of 6; one of 2.9 or less gets none. Shapes
        // repeats this loop, so change both together.
        for (float x = 2.9f; x < Channel; x += 2.9f)
        {
            s.Box(x, Trough - 0.12f, 0, 0.16f, 0.16f, 1.3f, 0.01f);
            foreach (float z in new[] { -0.5f, 0.5f })
                s.Box(x, Trough / 2, z, 0.16f, Trough, 0.16f, 0.01f, "BT");
        }
    }

    public override IEnumerable<Shape> Shapes()
    {
        // Two boxes approximate the round wheel: a narrow one of full height, and one of full
        // width from .8 to 3.65.
        yield return new(Place.At(0, 0, 0), new(Radius * 1.5f, Axle + Radius, Wide + 0.1f), Substance.Wood);
        yield return new(Place.At(0, 0.8f, 0), new(Radius * 2, Axle + Radius - 1.6f, Wide + 0.1f), Substance.Wood);
        yield return new(Place.At(0.3f + Channel / 2, Trough - 0.05f, 0), new(Channel, 0.4f, 0.9f), Substance.Wood);
        for (float x = 2.9f; x < Channel; x += 2.9f)
            yield return new(Place.At(x, 0, 0), new(0.2f, Trough, 1.2f), Substance.Wood);
    }
}
