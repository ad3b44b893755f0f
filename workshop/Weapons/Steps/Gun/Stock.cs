/*
 * Builds a stock in one of six shapes between Front, at the receiver, and Back, at the shoulder.
 * Forward is the positive x direction, so Back is the smaller number. Build calls the method for
 * the Shape, then adds the same pad and the "Butt" point to all of them. The shape methods place
 * their corners by fixed distances from the edges or, through Along, by shares of the length. They
 * leave their last paint in force, so whatever follows must set its own.
 */
namespace Korvanth.Workshop.Weapons.Steps;

public enum StockShape
{
    Skeleton,
    Slider,
    Solid,
    Wire,
    Thumbhole,
    Folding,
}

/// <summary>The stock from the receiver (Front) to the shoulder (Back), with a soft pad at its end.</summary>
public sealed class Stock : Step
{
    public StockShape Shape;
    /// <summary>
    /// For the usual Front and Back, Along(0.75f) is -335 + 213 * 0.75 = -175.25.
    /// </summary>
    public float Front = -122;
    public float Back = -335;
    public float Top = 86;

    /// <summary>The lowest point of the stock.</summary>
    public float Low = -56;
    public float Half = 18; // half of the thickness

    public Stock() => Paint = "Shell";

    /// <summary>A position from the back (0) to the front (1).</summary>
    private float Along(float share) => Back + (Front - Back) * share;

    protected override void Build(Kit kit)
    {
        switch (Shape)
        {
            case StockShape.Solid:
                BuildSolid(kit);
                break;
            case StockShape.Slider:
                BuildSlider(kit);
                break;
            case StockShape.Wire:
                BuildWire(kit);
                break;
            case StockShape.Folding:
                BuildFolding(kit);
                break;
            case StockShape.Thumbhole:
                BuildThumbhole(kit);
                break;
            // Skeleton, the first value of the enum and so the default of Shape, is drawn here.
            default:
                BuildSkeleton(kit);
                break;
        }
        kit.Paint("Grip");
        var middle = (Top + Low) / 2;
        // The pad is 1 wider than Half on both sides and reaches 8 into the stock, so it encloses
        // the end of the shape and hides the joint. Shapes should therefore end at Back.
        kit.Side(Half + 1, 4, Back - 12, Top + 2, Back + 8, Top + 2, Back + 8, Low - 2, Back - 16, Low - 5, Back - 20, middle);
        // Halfway up the stock: 15 for Top = 86 and Low = -56.
        kit.Points["Butt"] = new(Back - 14, middle, 0);
    }

    /// <summary>A one-piece stock that gets lower towards the shoulder.</summary>
    private void BuildSolid(Kit kit)
    {
        // The first part is drawn in the paint that is in force when Build starts; the underside
        // falls gently to Along(0.75f) and then steeply to Low.
        kit.Side(Half, 7, Front, Top, Front, Top - 50, Along(0.75f), Top - 66, Back, Low, Back, Top - 4, Along(0.60f), Top);
        kit.Paint(Paint, Shade * 0.8f);
        // A darker panel whose edges follow the outline: its heights at the rear are shares
        // between Low and Top, so it stays inside when the stock gets deeper.
        OnBothSides(
            kit,
            new(Along(0.18f), Maths.Lerp(Low, Top, 0.62f)),
            new(Along(0.70f), Top - 24),
            new(Along(0.68f), Top - 36),
            new(Along(0.18f), Maths.Lerp(Low, Top, 0.40f))
        );
    }

    /// <summary>A stock that slides on a tube.</summary>
    private void BuildSlider(Kit kit)
    {
        kit.Paint("Metal");
        // The tube starts inside the body and ends 4 past Front, inside the receiver. The body
        // ends at Along(0.74f), so the front quarter of the tube stays bare.
        kit.Rod(new(Back + 30, Top - 34), new(Front + 4, Top - 34), 15);
        kit.Paint(Paint, Shade);
        kit.Slab(
            [
                new(Back, Top),
                new(Back, Low),
                new(Back + 20, Low),
                new(Back + 44, Low + 22),
                new(Along(0.62f), Top - 58),
                new(Along(0.74f), Top - 52),
                new(Along(0.74f), Top - 12),
                new(Along(0.64f), Top),
            ],
            -Half,
            Half,
            6
        );
        kit.Paint("Dark");
        // A dark plate that looks like an opening; the body behind it stays whole.
        OnBothSides(kit, new(Back + 26, Top - 52), new(Back + 26, Low + 34), new(Along(0.40f), Top - 58), new(Along(0.46f), Top - 52));
        kit.Paint("Accent");
        // The line covers the length from 0.23 to 0.53 and stands 0.5 out on both sides.
        kit.Box(Along(0.38f), Top - 16, 0, (Front - Back) * 0.3f, 5, Half * 2 + 1);
    }

    /// <summary>A wire stock: two rods and a plate.</summary>
    private void BuildWire(Kit kit)
    {
        kit.Paint("Metal");
        // The rods lie 3 inside the two sides, at z = -15 and 15 for Half = 18, and run 30 past
        // Front into the receiver.
        foreach (var z in (ReadOnlySpan<float>)[3 - Half, Half - 3])
            kit.Rod(new(Back, Top - 16), new(Front + 30, Top - 16), 5.5f, -1, 8, 0, z);
        kit.Paint(Paint, Shade);
        kit.Side(Half, 5, Back, Top, Back, Low, Back + 16, Low, Back + 20, Top - 50, Back + 32, Top - 34, Back + 32, Top);
    }

    /// <summary>An open frame that folds to the side.</summary>
    private void BuildFolding(Kit kit)
    {
        kit.Paint("Metal");
        kit.Side(Half, 4, Front + 6, Top - 4, Front + 6, Top - 62, Front - 14, Top - 58, Front - 14, Top - 8);
        kit.Paint(Paint, Shade);
        // The two bars start 2 inside the hinge block and end 2 inside the end plate, so the
        // joints stay closed. Whoever moves one of these edges must move its partner. The bars are
        // also thinner than both, which makes the joints stand out.
        kit.Side(Half - 3, 4, Front - 12, Top - 10, Front - 12, Top - 28, Back + 18, Top - 30, Back + 18, Top - 6);
        kit.Side(Half - 3, 4, Front - 12, Top - 42, Front - 12, Top - 58, Back + 18, Low + 2, Back + 18, Low + 22);
        kit.Side(Half - 2, 4, Back, Top, Back, Low, Back + 20, Low, Back + 20, Top);
        kit.Paint("Accent");
        // The hinge pin is longer than its block, by 4 below and 5 above, so that its ends can be
        // seen.
        kit.Rod(new(Front - 3, Top - 66), new(Front - 3, Top + 1), 6);
    }

    /// <summary>A large stock with a hole for the thumb.</summary>
    private void BuildThumbhole(Kit kit)
    {
        // No hole is cut: the opening is the space that remains between this upper beam, the rear
        // part and the strut below. Changing one outline changes the hole.
        kit.Slab(
            [
                new(Front, Top),
                new(Front, Top - 30),
                new(Along(0.42f), Top - 40),
                new(Back, Top - 46),
                new(Back, Top - 2),
                new(Along(0.30f), Top + 8),
                new(Along(0.62f), Top + 4),
            ],
            -Half,
            Half,
            7
        );
        kit.Paint(Paint, Shade * 0.86f);
        kit.Side(Half - 1, 6, Back, Top - 44, Back, Low, Back + 34, Low, Along(0.42f), Low + 26, Along(0.50f), Top - 39);
        // The strut starts inside the rear part and ends 12 past Front, where it meets the gun.
        kit.Slab(
            [
                new(Along(0.30f), Low + 17),
                new(Along(0.34f), Low + 44),
                new(Front - 12, Low + 28),
                new(Front + 12, Low - 4),
                new(Front - 6, Low - 12),
            ],
            1 - Half,
            Half - 1,
            6
        );
    }

    /// <summary>A cheek rest on a tube, with a thin frame below.</summary>
    private void BuildSkeleton(Kit kit)
    {
        kit.Paint("Metal");
        // The cheek rest ends 42 behind Front, so that much of the tube stays visible.
        kit.Rod(new(Back + 80, Top - 34), new(Front, Top - 34), 15);
        kit.Paint(Paint, Shade);
        kit.Slab(
            [
                new(Back, Top),
                new(Back, Top - 26),
                new(Back + 12, Top - 50),
                new(Front - 66, Top - 52),
                new(Front - 42, Top - 42),
                new(Front - 42, Top - 8),
                new(Front - 66, Top + 2),
            ],
            -Half,
            Half,
            6
        );
        kit.Paint(Paint, Shade * 0.88f);
        // One outline goes round the frame: the first six points are the outer edge and the last
        // four return along the inner edge. The space between them and the cheek rest is the
        // opening, so the order of the points matters.
        kit.Slab(
            [
                new(Back, Top - 36),
                new(Back - 4, Low + 6),
                new(Back + 20, Low),
                new(Back + 40, Low + 16),
                new(Front - 92, Top - 70),
                new(Front - 72, Top - 50),
                new(Front - 100, Top - 50),
                new(Back + 38, Low + 44),
                new(Back + 24, Low + 44),
                new(Back + 24, Top - 46),
            ],
            4 - Half,
            Half - 4,
            4
        );
        kit.Paint("Accent");
        kit.Box(Back + 75, Top - 16, 0, 55, 5, Half * 2 + 1);
    }

    /// <summary>Adds a thin plate to both sides.</summary>
    private void OnBothSides(Kit kit, params ReadOnlySpan<Vector2> outline)
    {
        // The plate is centred on the surface, so 0.8 of it stands out and the rest is sunk in.
        // Flush with the side, it would flicker or vanish.
        foreach (var z in (ReadOnlySpan<float>)[-Half, Half])
            kit.Slab(outline, z - 0.8f, z + 0.8f, 0);
    }
}
