/*
 * Draws the slide of a pistol as a part of its own, so that it can move apart from the frame.
 * Build goes from the body to the grooves, the ejection port and the sights, and sets the paint
 * before each of them. Open, Grooves and Sights can switch their details off. It publishes "Bolt"
 * in all cases, but "Sight" just when it draws the sights.
 */
namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>The slide of a pistol with its sights. It moves.</summary>
public sealed class Slide : Step
{
    public float Back = -64;
    public float To = 134;
    public float Low = 17;
    public float Top = 46;
    public float Half = 14; // half of the thickness
    public float Nose = 6; // how far the front is cut back
    public int Grooves = 5;
    public float Open = 40; // the length of the ejection port; 0 for none
    public bool Skin = true;
    public bool Sights = true;

    public Slide() => Part = ModelPart.Gunlock1;

    protected override void Build(Kit k)
    {
        k.Paint(Skin ? "Shell" : Paint, Shade);
        k.Side(
            Half,
            3.2f,
            Back,
            Low,
            To,
            Low,
            To + 2,
            Low + 5,
            To + 2,
            Top - Nose * 1.3f,
            To - Nose,
            Top,
            Back + 6,
            Top,
            Back - 2,
            Top - 9
        );
        k.Paint(Skin ? "Shell" : Paint, Shade * .55f);
        // Thin plates centred on the two sides, 7.5 apart. Their upper ends lie 2.5 further
        // forward, so the grooves lean.
        for (int i = 0; i < Grooves; i++)
            foreach (float z in new[] { -Half, Half })
                k.Slab(
                    [
                        new(Back + 8 + i * 7.5f, Low + 5),
                        new(Back + 11.5f + i * 7.5f, Low + 5),
                        new(Back + 14 + i * 7.5f, Top - 6),
                        new(Back + 10.5f + i * 7.5f, Top - 6),
                    ],
                    z - .7f,
                    z + .7f,
                    0
                );
        if (Open > 0)
        {
            k.Paint("Metal", 0.8f);
            // The port is on one side: for Half = 14 the box goes from z = -14.7 to 2.1, so it
            // shows on the negative side and, 0.5 above Top, on the upper face.
            k.Box(Maths.Lerp(Back, To, .50f), Top - 6, -Half * .45f, Open, 13, Half * 1.2f, 1);
        }
        if (Sights)
        {
            k.Paint("Grip");
            foreach (float z in new[] { -6f, 6f })
                k.Box(Back + 13, Top + 3, z, 10, 7, 6, 1);
            k.Side(2, .5f, To - 20, Top - 1, To - 8, Top - 1, To - 10, Top + 7, To - 15, Top + 7);
            k.Paint("Accent");
            k.Box(To - 15.6f, Top + 4, 0, 1, 3.4f, 3.4f);
            // The marks stand 0.8 out of the rear faces of the two blocks, towards the player's
            // eye.
            foreach (float z in new[] { -6f, 6f })
                k.Box(Back + 7.7f, Top + 3.4f, z, 1, 3, 3);
            // Without sights this point is left alone, so a sight from another step can keep its
            // own.
            k.Points["Sight"] = new(Back + 15, Top + 6, 0);
        }
        k.Points["Bolt"] = new(Back + 24, (Top + Low) / 2 + 2, 0);
    }
}
