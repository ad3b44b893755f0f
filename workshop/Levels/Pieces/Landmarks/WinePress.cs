/*
 * Draws the press from the basin up to the screw, and adds two light points to the level's
 * Lanterns. Most measures come from the constants, which Shapes reads too, so that the solids
 * follow the drawing. Box takes the centre of a part, while the solids in Shapes start at their
 * lower end: the top beam is drawn around High - 0.3 but its solid begins at High - 0.6. The
 * screw, the bar and the lanterns have no solid.
 */
using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels.Pieces;

/// <summary>A wine press as high as a house: a wooden basket below a large screw between two posts.</summary>
public sealed class WinePress : Piece
{
    /// <summary>
    /// Basin and Basket are radii, PostAt is the distance of each post from the middle along x, and
    /// BasketTop and High are heights.
    /// </summary>
    private const float Basin = 1.75f;
    private const float Basket = 1.2f;
    private const float BasketTop = 2.1f;
    private const float PostAt = 2.15f;
    private const float High = 5;

    public override void Draw(Solid s, Level level)
    {
        s.Paint(Mat.Stone, "#CDB795");
        s.Lathe(22, false, new(Basin, 0), new(Basin, 0.42f), new(Basin - 0.05f, 0.5f), new(Basin - 0.25f, 0.5f), new(Basin - 0.3f, 0.36f));
        s.Paint(Mat.Plain, "#4A1F33", 0.8f);
        // The radius of 1.47 m reaches just into the sloping inner wall, about 1.46 m at this
        // height, so no gap shows around the surface.
        s.Lathe(22, false, new(Basin - 0.28f, 0.4f), new(0.1f, 0.41f));
        // The 22 staves are 0.3 m wide on a circle of about 7.5 m, which leaves narrow gaps. The
        // number must stay even, or two staves of the same colour meet where the ring closes.
        for (int i = 0; i < 22; i++)
        {
            s.Paint(Mat.Wood, i % 2 == 0 ? "#A9774A" : "#8F6038");
            s.Push(Place.At(0, 0, 0, i * 360f / 22));
            s.Box(0, 1.25f, Basket, 0.3f, BasketTop - 0.42f, 0.07f, 0.012f, "B");
            s.Pop();
        }
        s.Paint(Mat.Metal, "#3F3C3A", 0.35f);
        foreach (float y in new[] { 0.7f, 1.3f, 1.85f })
            s.Lathe(22, false, new(Basket + 0.05f, y), new(Basket + 0.05f, y + 0.08f));
        s.Paint(Mat.Wood, "#7A4F30");
        s.Lathe(16, true, new(Basket - 0.05f, BasketTop - 0.12f), new(Basket - 0.05f, BasketTop + 0.1f));
        s.Box(0, BasketTop + 0.24f, 0, 1.9f, 0.28f, 0.42f, 0.03f);
        s.Paint(Mat.Wood, "#5E3F28");
        foreach (float x in new[] { -PostAt, PostAt })
        {
            s.Box(x, High / 2, 0, 0.5f, High, 0.56f, 0.04f, "B");
            s.Box(x, 0.16f, 0, 0.62f, 0.32f, 1.6f, 0.04f, "B");
        }
        s.Box(0, High - 0.3f, 0, PostAt * 2 + 1.1f, 0.62f, 0.62f, 0.05f);
        s.Paint(Mat.Wood, "#B08A5E");
        // Each ring bulges from 0.17 to 0.22 m and back, and the next starts where it ends, which
        // looks like a thread. The rings pass through the top beam and end about half a metre
        // above it.
        for (float y = BasketTop + 0.4f; y < High + 0.5f; y += 0.16f)
            s.Lathe(10, false, new(0.17f, y), new(0.22f, y + 0.08f), new(0.17f, y + 0.16f));
        s.Paint(Mat.Wood, "#6B4A2E");
        // The bar runs at a slant, so it passes in front of one post and behind the other instead
        // of through them.
        s.Rod(new(-2.4f, 2.95f, -0.9f), new(2.4f, 2.95f, 0.9f), 0.07f, 0.07f, 7);
        foreach (float x in new[] { -1.1f, 1.1f })
        {
            Harvest.Lantern(s, new(x, High - 0.6f, -0.36f), 0.2f, Harvest.Paper(0));
            // Point with s.Matrix turns the local position into the place where the press stands.
            // The two light points lie on opposite sides of the press, though both lanterns hang
            // on the same side.
            level.Lanterns.Add(new Vector3(x, High - 1.4f, x > 0 ? -0.9f : 0.9f).Point(s.Matrix));
        }
    }

    public override IEnumerable<Shape> Shapes() =>
        [
            new(Matrix4x4.Identity, new(Basin * 2, 0.5f, Basin * 2), Substance.Concrete, Round: true),
            new(Matrix4x4.Identity, new(Basket * 2 + 0.1f, BasketTop + 0.1f, Basket * 2 + 0.1f), Substance.Wood, Round: true),
            new(Place.At(0, BasketTop + 0.1f, 0), new(1.9f, 0.28f, 0.42f), Substance.Wood),
            new(Place.At(-PostAt, 0, 0), new(0.5f, High, 0.56f), Substance.Wood),
            new(Place.At(PostAt, 0, 0), new(0.5f, High, 0.56f), Substance.Wood),
            new(Place.At(0, High - 0.6f, 0), new(PostAt * 2 + 1.1f, 0.62f, 0.62f), Substance.Wood),
        ];
}
