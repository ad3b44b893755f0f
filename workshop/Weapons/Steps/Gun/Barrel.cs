/*
 * Draws a barrel along x at height Y, then the part at its end, and publishes the "MuzzlePoint" at
 * To. Build first settles the radius and length of the tip, then draws the tube and hands the rest
 * to BuildTip. BuildTip picks a drawing by Tip and calls CutPorts or CutSlits for the tips with
 * openings. These openings are dark boxes added to the tip, so they must come after its body and
 * leave the paint changed.
 */
namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>The part at the end of a barrel.</summary>
public enum BarrelTip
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

/// <summary>The barrel and the part at its end. The muzzle flash appears there.</summary>
public sealed class Barrel : Step
{
    public float Y = 52;
    public float From = 480;
    public float To = 690;
    public float Radius = 9;
    public BarrelTip Tip = BarrelTip.Brake;

    /// <summary>0 for the usual radius of this tip.</summary>
    public float TipRadius;

    /// <summary>0 for the usual length of this tip.</summary>
    public float TipLength;

    protected override void Build(Kit kit)
    {
        var radius = TipRadius > 0 ? TipRadius : UsualRadius;
        var length = TipLength > 0 ? TipLength : UsualLength;
        // The tube runs into the first fifth of the tip, so that no gap shows between them. With
        // To = 690 and a length of 72 the tip starts at 618 and the tube ends at 632.4. With a
        // length of 0 the tube reaches To.
        kit.Rod(new(From, Y), new(To - length * 0.8f, Y), Radius, Radius * 0.94f);
        if (length > 0)
            BuildTip(kit, To - length, length, radius);
        // The dark disc stands for the bore and sticks out 0.6 past the end, so that the end face
        // does not hide it. A slanted tip has no flat face at To: at height Y its edge lies 10
        // units further back, and the disc would float in front of it.
        if (Tip != BarrelTip.Slant)
        {
            kit.Paint("Dark");
            kit.Rod(new(To - 1, Y), new(To + 0.6f, Y), Radius * 0.75f, -1, 10);
        }
        kit.Points["MuzzlePoint"] = new(To, Y, 0);
    }

    /// <summary>
    /// Except for the can, the usual radius follows the barrel: a Radius of 9 gives 15.
    /// </summary>
    private float UsualRadius => Tip == BarrelTip.Can ? 20 : Radius + 6;

    private float UsualLength =>
        Tip switch
        {
            BarrelTip.Can => 170,
            BarrelTip.Crown => 14,
            BarrelTip.Wide => 26,
            BarrelTip.None => 0,
            _ => 72,
        };

    private void BuildTip(Kit kit, float from, float length, float radius)
    {
        // A nut holds the tip.
        if (Tip is not BarrelTip.Can and not BarrelTip.Wide)
            kit.Rod(new(from - 22, Y), new(from - 8, Y), Radius + 4, -1, 8, 1.5f);
        kit.Paint(Tip == BarrelTip.Can ? "Grip" : Paint, Tip == BarrelTip.Can ? 1.3f : 0.8f);
        switch (Tip)
        {
            case BarrelTip.Slant:
                kit.Side(radius, 3.5f, from, Y - radius, To, Y - radius, To - 20, Y + radius, from, Y + radius);
                kit.Rod(new(from - 8, Y), new(from + 6, Y), radius + 2, -1, 10, 1.5f);
                break;
            case BarrelTip.Fins:
                kit.Rod(new(from, Y), new(To, Y), radius - 4);
                // Four discs on a thinner core. For a length of 72 they start 18 apart and are
                // about 10.3 long, which leaves gaps of about 7.7.
                for (int i = 0; i < 4; i++)
                    kit.Rod(new(from + i * length / 4, Y), new(from + i * length / 4 + length / 7, Y), radius, -1, 12, 1.5f);
                break;
            case BarrelTip.Cage:
                kit.Rod(new(from, Y), new(To, Y), radius - 1, radius + 1, 10, 2);
                CutSlits(kit, length, radius);
                break;
            case BarrelTip.Twin:
                kit.Side(radius * 0.8f, 4, from, Y - radius, To, Y - radius - 3, To, Y + radius + 3, from, Y + radius);
                CutPorts(kit, length, radius * 1.3f, radius * 1.6f);
                break;
            case BarrelTip.Can:
                kit.Rod(new(from, Y), new(To, Y), radius, -1, 16, 3);
                kit.Paint("Accent");
                kit.Rod(new(from + 16, Y), new(from + 24, Y), radius + 0.8f, -1, 16);
                break;
            default:
                kit.Rod(new(from, Y), new(To, Y), radius, -1, 10, 3);
                if (Tip == BarrelTip.Brake)
                    CutPorts(kit, length, radius * 0.9f, radius * 2);
                break;
        }
    }

    /// <summary>Three holes from side to side, one behind the other.</summary>
    private void CutPorts(Kit kit, float length, float high, float wide)
    {
        kit.Paint("Dark");
        // The centres lie at 0.80, 0.54 and 0.28 of the length behind To. The extra 1.5 in depth
        // lets a box stand out 0.75 on both sides; without it, its ends would lie level with the
        // surface.
        for (int i = 0; i < 3; i++)
            kit.Box(To - length * (0.80f - i * 0.26f), Y, 0, length * 0.13f, high, wide + 1.5f);
    }

    /// <summary>Two long slits, one above the other.</summary>
    private void CutSlits(Kit kit, float length, float radius)
    {
        kit.Paint("Dark");
        foreach (var up in (ReadOnlySpan<float>)[-0.45f, 0.45f])
            kit.Box(To - length * 0.42f, Y + up * radius, 0, length * 0.62f, radius * 0.34f, radius * 2 + 1);
    }
}
