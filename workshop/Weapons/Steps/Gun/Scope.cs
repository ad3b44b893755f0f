/*
 * Draws a scope along x at height Y: a turned body, adjustment knobs, two mounts down to Foot, and
 * a lens at both ends. Most positions are shares of the length, so the parts keep their order when
 * From and To change. The lenses go into a part of their own, and Build then returns to Weapon.
 * The "Sight" point lies on the axis at the rear end.
 */
namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>A scope on two mounts.</summary>
public sealed class Scope : Step
{
    public float From = -150;
    public float To = 210;
    public float Y = 130;
    public float Foot = 92; // the height of the mounts' lower end
    public float Bell = 27; // the radius of the front lens
    public float Tube = 16;

    protected override void Build(Kit k)
    {
        float l = To - From,
            e = Bell * .86f;
        // A thin tube between two wider ends. For the usual values it is thin from -70.8 to 80.4,
        // and the knobs at 12 and the mounts at -42 and 58.8 must stay within that stretch to fit
        // its radius.
        k.Turned(
            new(0, Y),
            [
                new(e - 3, From),
                new(e, From + 3),
                new(e, From + l * .13f),
                new(Tube, From + l * .22f),
                new(Tube, To - l * .36f),
                new(Bell, To - l * .20f),
                new(Bell, To - 3),
                new(Bell - 3, To),
            ],
            false,
            16
        );
        float m = From + l * .45f;
        k.Box(m, Y, 0, 40, Tube * 2 + 5, Tube * 2 + 5, 6);
        k.Paint("Grip", 1.5f);
        k.Rod(new(m, Y + Tube), new(m, Y + Tube + 17), 12, -1, 12, 2.5f);
        k.Solid.Rod(new(m, Y, Tube), new(m, Y, Tube + 15), 11, 11, k.Sides(12), true, k.Level == 0 ? 2.5f : 0);
        k.Paint("Accent");
        k.Rod(new(From + l * .13f - 7, Y), new(From + l * .13f - 1, Y), e + .8f, -1, 16);
        k.Paint(Paint, Shade * .9f);
        foreach (float x in new[] { From + l * .30f, To - l * .42f })
        {
            // The foot starts 2 below Foot and ends 5 above the underside of the tube, so it sinks
            // into both the rail and the ring.
            k.Side(11, 3, x - 13, Foot - 2, x + 13, Foot - 2, x + 11, Y - Tube + 5, x - 11, Y - Tube + 5);
            k.Rod(new(x - 8, Y), new(x + 8, Y), Tube + 3.5f, -1, 14, 1.5f);
        }
        k.Part(ModelPart.SightLense);
        k.Paint("Glass");
        // The glass stands 0.7 out of the end, or the closed body would cover it.
        k.Rod(new(To - 1, Y), new(To + .7f, Y), Bell - 4, -1, 16);
        k.Paint("#1D3D4C"); // the rear lens is dark, because it is always in view
        k.Rod(new(From - .7f, Y), new(From + 1, Y), e - 4, -1, 16);
        k.Part(ModelPart.Weapon);
        k.Points["Sight"] = new(From, Y, 0);
    }
}
