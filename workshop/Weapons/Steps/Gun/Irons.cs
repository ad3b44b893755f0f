namespace Korvanth.Workshop.Weapons.Steps;

public enum SightShape
{
    Post,
    Ring,
    Hood,
    Notch,
}

/// <summary>The iron sights. The player aims through them if the gun has no other sight.</summary>
public sealed class Irons : Step
{
    public Vector2 Rear = new(-60, 92); // the lower end of each sight
    public Vector2 Front = new(470, 92);
    public float High = 118; // the height of the line of sight
    public SightShape Shape;
    public float Wide = 7;

    protected override void Build(Kit k)
    {
        if (k.Level > 0 && High - Front.Y > 34) // from a distance, a high front sight is needed to recognise the weapon
            k.Side(8, 0, Front.X - 12, Front.Y, Front.X + 12, Front.Y, Front.X + 8, High + 6, Front.X - 8, High + 6);
        switch (Shape)
        {
            case SightShape.Ring:
                k.Side(5, 1, Front.X - 12, Front.Y, Front.X + 12, Front.Y, Front.X + 4, High - 12, Front.X - 4, High - 12);
                k.Solid.Tube(
                    [
                        .. Enumerable
                            .Range(0, 13)
                            .Select(i => new Vector3(
                                Front.X,
                                High + MathF.Cos(i * MathF.Tau / 12) * 13,
                                MathF.Sin(i * MathF.Tau / 12) * 13
                            )),
                    ],
                    _ => new(2.6f),
                    k.Sides(6),
                    false
                );
                break;
            case SightShape.Hood:
                k.Side(12, 2, Front.X - 16, Front.Y, Front.X + 16, Front.Y, Front.X + 9, Front.Y + 8, Front.X - 9, Front.Y + 8);
                foreach (float z in new[] { -9.5f, 9.5f })
                    k.Slab(
                        [
                            new(Front.X - 9, Front.Y + 7),
                            new(Front.X + 9, Front.Y + 7),
                            new(Front.X + 5, High + 9),
                            new(Front.X - 5, High + 9),
                        ],
                        z - 2,
                        z + 2,
                        .8f
                    );
                break;
            case SightShape.Notch:
                k.Side(3, 1, Front.X - 8, Front.Y, Front.X + 5, Front.Y, Front.X + 2, High, Front.X - 3, High);
                break;
            default: // a triangle with a protecting wing on each side
                k.Side(7, 1.5f, Front.X - 26, Front.Y, Front.X + 12, Front.Y, Front.X + 7, High - 6, Front.X - 5, High - 6);
                break;
        }
        k.Paint("Accent");
        k.Box(Front.X, High - (Shape == SightShape.Notch ? 3 : 8), 0, 4, Shape == SightShape.Notch ? 6 : 16, 3.4f);
        k.Paint(Paint, Shade);
        // the rear sight is a block with a notch
        k.Side(Wide + 6, 2.5f, Rear.X - 15, Rear.Y, Rear.X + 17, Rear.Y, Rear.X + 8, High - 7, Rear.X - 8, High - 7);
        foreach (float z in new[] { -Wide - 1, Wide + 1 })
            k.Slab(
                [new(Rear.X - 7, High - 9), new(Rear.X + 6, High - 9), new(Rear.X + 4, High + 2), new(Rear.X - 6, High + 2)],
                z - 4,
                z + 4,
                1
            );
        k.Points["Sight"] = new(Rear.X, High, 0);
    }
}
