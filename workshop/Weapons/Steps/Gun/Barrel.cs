namespace Korvanth.Workshop.Weapons.Steps;

public enum Tip
{
    None,
    Brake,
    Cage,
    Fins,
    Can,
    Crown,
    Slant,
    Wide,
    Twin,
}

/// <summary>Barrel and what sits on its end; the muzzle flash appears there.</summary>
public sealed class Barrel : Step
{
    public float Y = 52;
    public float From = 480;
    public float To = 690;
    public float Radius = 9;
    public Tip Tip = Tip.Brake;
    public float TipRadius;
    public float TipLength;

    protected override void Build(Kit k)
    {
        float r = TipRadius > 0 ? TipRadius
            : Tip == Tip.Can ? 20
            : Radius + 6,
            l = TipLength > 0
                ? TipLength
                : Tip switch
                {
                    Tip.Can => 170,
                    Tip.Crown => 14,
                    Tip.Wide => 26,
                    Tip.None => 0,
                    _ => 72,
                };
        k.Rod(new(From, Y), new(To - l * .8f, Y), Radius, Radius * .94f);
        if (l > 0)
        {
            if (Tip is not Tip.Can and not Tip.Wide)
                k.Rod(new(To - l - 22, Y), new(To - l - 8, Y), Radius + 4, -1, 8, 1.5f);
            k.Paint(Tip == Tip.Can ? "Grip" : Paint, Tip == Tip.Can ? 1.3f : .8f);
            switch (Tip)
            {
                case Tip.Slant:
                    k.Side(r, 3.5f, To - l, Y - r, To, Y - r, To - 20, Y + r, To - l, Y + r);
                    k.Rod(new(To - l - 8, Y), new(To - l + 6, Y), r + 2, -1, 10, 1.5f);
                    break;
                case Tip.Fins:
                    k.Rod(new(To - l, Y), new(To, Y), r - 4);
                    for (int i = 0; i < 4; i++)
                        k.Rod(new(To - l + i * l / 4, Y), new(To - l + i * l / 4 + l / 7, Y), r, -1, 12, 1.5f);
                    break;
                case Tip.Cage:
                    k.Rod(new(To - l, Y), new(To, Y), r - 1, r + 1, 10, 2);
                    break;
                case Tip.Twin:
                    k.Side(r * .8f, 4, To - l, Y - r, To, Y - r - 3, To, Y + r + 3, To - l, Y + r);
                    break;
                default:
                    k.Rod(new(To - l, Y), new(To, Y), r, -1, Tip == Tip.Can ? 16 : 10, 3);
                    break;
            }
            k.Paint("Dark");
            if (Tip is Tip.Brake or Tip.Twin)
                for (int i = 0; i < 3; i++)
                    k.Box(
                        To - l * (.80f - i * .26f),
                        Y,
                        0,
                        l * .13f,
                        r * (Tip == Tip.Twin ? 1.3f : .9f),
                        r * (Tip == Tip.Twin ? 1.6f : 2) + 1.5f
                    );
            if (Tip == Tip.Cage)
                foreach (float y in new[] { -.45f, .45f })
                    k.Box(To - l * .42f, Y + y * r, 0, l * .62f, r * .34f, r * 2 + 1);
            if (Tip == Tip.Can)
            {
                k.Paint("Accent");
                k.Rod(new(To - l + 16, Y), new(To - l + 24, Y), r + .8f, -1, 16);
            }
        }
        if (Tip != Tip.Slant)
        {
            k.Paint("Dark");
            k.Rod(new(To - 1, Y), new(To + .6f, Y), Radius * .75f, -1, 10);
        }
        k.Points["MuzzlePoint"] = new(To, Y, 0);
    }
}
