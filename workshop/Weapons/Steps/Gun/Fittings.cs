namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>Small details on the sides of a gun: pins, a fire selector and a bright line.</summary>
public sealed class Fittings : Step
{
    public float Half = 20; // half of the thickness
    public Vector2[] Pins = [];
    public Vector2 Selector;
    public Vector3[] Lines = []; // x, y and length of each line

    protected override void Build(Kit k)
    {
        if (k.Level > 0)
            return;
        foreach (float z in new[] { -1f, 1f })
        {
            k.Paint("Steel", .7f);
            foreach (var p in Pins)
                k.Solid.Rod(new(p, z * (Half - 2)), new(p, z * (Half + 1.6f)), 4.4f, 4, 9);
            if (Selector != default)
            {
                k.Paint("Metal", 1.4f);
                k.Solid.Rod(new(Selector, z * (Half - 2)), new(Selector, z * (Half + 3)), 7.5f, 7, 10);
                k.Box(Selector.X + 9, Selector.Y + 1, z * (Half + 2.4f), 23, 6, 3, 1);
            }
            k.Paint("Accent");
            foreach (var l in Lines)
                k.Box(l.X, l.Y, z * (Half + .4f), l.Z, 4.5f, 2);
        }
    }
}
