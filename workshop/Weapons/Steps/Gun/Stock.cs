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

/// <summary>From the receiver (Front) to the shoulder (Back).</summary>
public sealed class Stock : Step
{
    public StockShape Shape;
    public float Front = -122;
    public float Back = -335;
    public float Top = 86;
    public float Low = -56; // lowest point of the butt
    public float Half = 18;

    public Stock() => Paint = "Shell";

    protected override void Build(Kit k)
    {
        float f = Front,
            b = Back,
            t = Top,
            l = Low,
            w = f - b;
        void Pad()
        {
            k.Paint("Grip");
            k.Side(Half + 1, 4, b - 12, t + 2, b + 8, t + 2, b + 8, l - 2, b - 16, l - 5, b - 20, (t + l) / 2);
        }
        switch (Shape)
        {
            case StockShape.Solid: // one piece that drops towards the shoulder
                k.Side(Half, 7, f, t, f, t - 50, f - w * .25f, t - 66, b, l, b, t - 4, f - w * .40f, t);
                k.Paint(Paint, Shade * .8f);
                foreach (float z in new[] { -Half, Half })
                    k.Slab(
                        [
                            new(b + w * .18f, Maths.Lerp(l, t, .62f)),
                            new(f - w * .30f, t - 24),
                            new(f - w * .32f, t - 36),
                            new(b + w * .18f, Maths.Lerp(l, t, .40f)),
                        ],
                        z - .8f,
                        z + .8f,
                        0
                    );
                Pad();
                break;
            case StockShape.Slider: // slides on a tube
                k.Paint("Metal");
                k.Rod(new(b + 30, t - 34), new(f + 4, t - 34), 15);
                k.Paint(Paint, Shade);
                k.Side(
                    Half,
                    6,
                    b,
                    t,
                    b,
                    l,
                    b + 20,
                    l,
                    b + 44,
                    l + 22,
                    b + w * .62f,
                    t - 58,
                    b + w * .74f,
                    t - 52,
                    b + w * .74f,
                    t - 12,
                    b + w * .64f,
                    t
                );
                k.Paint("Dark");
                foreach (float z in new[] { -Half, Half })
                    k.Slab(
                        [new(b + 26, t - 52), new(b + 26, l + 34), new(b + w * .40f, t - 58), new(b + w * .46f, t - 52)],
                        z - .8f,
                        z + .8f,
                        0
                    );
                k.Paint("Accent");
                k.Box(b + w * .38f, t - 16, 0, w * .3f, 5, Half * 2 + 1);
                Pad();
                break;
            case StockShape.Wire: // two rods and a plate
                k.Paint("Metal");
                foreach (float z in new[] { -Half + 3, Half - 3 })
                {
                    k.Rod(new(b, t - 16), new(f + 30, t - 16), 5.5f, -1, 8, 0, z);
                }
                k.Paint(Paint, Shade);
                k.Side(Half, 5, b, t, b, l, b + 16, l, b + 20, t - 50, b + 32, t - 34, b + 32, t);
                Pad();
                break;
            case StockShape.Folding: // an open frame on a hinge
                k.Paint("Metal");
                k.Side(Half, 4, f + 6, t - 4, f + 6, t - 62, f - 14, t - 58, f - 14, t - 8);
                k.Paint(Paint, Shade);
                k.Side(Half - 3, 4, f - 12, t - 10, f - 12, t - 28, b + 18, t - 30, b + 18, t - 6);
                k.Side(Half - 3, 4, f - 12, t - 42, f - 12, t - 58, b + 18, l + 2, b + 18, l + 22);
                k.Side(Half - 2, 4, b, t, b, l, b + 20, l, b + 20, t);
                k.Paint("Accent");
                k.Rod(new(f - 3, t - 66), new(f - 3, t + 1), 6);
                Pad();
                break;
            case StockShape.Thumbhole: // a big stock around the hand
                k.Side(Half, 7, f, t, f, t - 30, b + w * .42f, t - 40, b, t - 46, b, t - 2, b + w * .30f, t + 8, b + w * .62f, t + 4);
                k.Paint(Paint, Shade * .86f);
                k.Side(Half - 1, 6, b, t - 44, b, l, b + 34, l, b + w * .42f, l + 26, b + w * .50f, t - 39);
                k.Side(Half - 1, 6, b + w * .30f, l + 17, b + w * .34f, l + 44, f - 12, l + 28, f + 12, l - 4, f - 6, l - 12);
                Pad();
                break;
            default:
                k.Paint("Metal");
                k.Rod(new(b + 80, t - 34), new(f, t - 34), 15);
                k.Paint(Paint, Shade);
                k.Side(Half, 6, b, t, b, t - 26, b + 12, t - 50, f - 66, t - 52, f - 42, t - 42, f - 42, t - 8, f - 66, t + 2);
                k.Paint(Paint, Shade * .88f);
                k.Side(
                    Half - 4,
                    4,
                    b,
                    t - 36,
                    b - 4,
                    l + 6,
                    b + 20,
                    l,
                    b + 40,
                    l + 16,
                    f - 92,
                    t - 70,
                    f - 72,
                    t - 50,
                    f - 100,
                    t - 50,
                    b + 38,
                    l + 44,
                    b + 24,
                    l + 44,
                    b + 24,
                    t - 46
                );
                Pad();
                k.Paint("Accent");
                k.Box(b + 75, t - 16, 0, 55, 5, Half * 2 + 1);
                break;
        }
        k.Points["Butt"] = new(b - 14, (t + l) / 2, 0);
    }
}
