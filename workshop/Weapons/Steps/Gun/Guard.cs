/*
 * Builds a handguard from two overlapping shells and lays a row of thin dark shapes on both sides
 * as vents. Build spaces the row by the length and by Slots, and Vents chooses the outline. It
 * ends by publishing the "LeftGrip" point, so moving the handguard also moves the left hand unless
 * Hand is set.
 */
namespace Korvanth.Workshop.Weapons.Steps;

public enum Vents
{
    None,
    Slant,
    Oval,
    Square,
    Round,
}

/// <summary>The handguard, where the left hand holds the gun.</summary>
public sealed class Guard : Step
{
    public float From = 240;
    public float To = 500;
    public float Top = 84;
    public float Low = 8;
    public float Half = 22; // half of the thickness
    public float Nose = 18; // how far the front is cut back
    public float Bevel = 6;
    public int Slots = 5;
    public Vents Vents = Vents.Slant;
    public float Hand = -1; // the position of the left hand; -1 for the middle

    public Guard() => Paint = "Shell";

    protected override void Build(Kit k)
    {
        // The seam between the two shells, at 42% of the height: 39.92 for Low = 8 and Top = 84.
        float m = Maths.Lerp(Low, Top, .42f);
        k.Side(Half, Bevel, From, m, To - 2, m, To, m + 8, To, Top - 12, To - Nose * .6f, Top, From, Top);
        k.Paint(Paint, Shade * .86f);
        // The lower shell is 2 thinner on both sides and reaches 1 above the seam, so that no gap
        // opens between the shells.
        k.Side(Half - 2, Bevel, From, Low, To - Nose * 2, Low + 2, To - Nose * .4f, m - 8, To - Nose * .4f, m + 1, From, m + 1);
        // Max keeps the division valid when Slots is 0; the loop then draws nothing. The usual
        // values give (500 - 240 - 34) / 5 = 45.2 per vent.
        float step = (To - From - 34) / MathF.Max(1, Slots),
            y = Maths.Lerp(m, Top, .50f);
        k.Paint("Dark");
        for (int i = 0; i < Slots && Vents != Vents.None; i++)
        {
            float x = From + 22 + (i + .5f) * step - 4,
                w = step * .30f;
            foreach (float z in new[] { -Half, Half })
                if (Vents == Vents.Round)
                {
                    // Round vents are drawn at level 0 alone, while the flat outlines below stay
                    // at the other levels too.
                    if (k.Level == 0)
                        k.Solid.Rod(new(x, y, z - .8f), new(x, y, z + .8f), 7.5f, 7.5f, 10);
                }
                else if (Vents == Vents.Oval)
                    k.Slab(
                        [
                            new(x - w, y),
                            new(x - w + 4, y + 5),
                            new(x + w - 4, y + 5),
                            new(x + w, y),
                            new(x + w - 4, y - 5),
                            new(x - w + 4, y - 5),
                        ],
                        z - .8f,
                        z + .8f,
                        0
                    );
                else
                {
                    // Slant moves the lower corners back by 4 and the upper ones forward by 4;
                    // with 0 the same outline is an upright rectangle.
                    float s = Vents == Vents.Slant ? 4 : 0;
                    k.Slab(
                        [new(x - w - s, y - 7), new(x + w - s, y - 7), new(x + w + s, y + 7), new(x - w + s, y + 7)],
                        z - .8f,
                        z + .8f,
                        0
                    );
                }
        }
        // A negative Hand means 48% of the way from From to To, which is 364.8 for the usual
        // values.
        k.Points["LeftGrip"] = new(Hand < 0 ? Maths.Lerp(From, To, .48f) : Hand, Low + 8, 0);
    }
}
