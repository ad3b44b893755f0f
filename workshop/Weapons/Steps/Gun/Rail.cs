/*
 * Draws a flat bar from From to To and, at level 0, a row of teeth 16 units apart; Under mirrors
 * the offsets from Y, so that the teeth point down.
 */
namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>A rail on which sights are mounted.</summary>
public sealed class Rail : Step
{
    public float From = -100;
    public float To = 470;
    public float Y = 91;
    public bool Under;

    protected override void Build(Kit k)
    {
        float s = Under ? -1 : 1;
        k.Box((From + To) / 2, Y + s * 1, 0, To - From, 6, 18, 1);
        if (k.Level == 0)
            for (float x = From + 7; x < To - 4; x += 16)
                k.Solid.Box(new(x, Y + s * 6, 0), new(9, 6, 20), 1.2f, Under ? "T" : "B");
    }
}
