namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>A straight or curved magazine. It is a part that can move, and the left hand holds it by its middle while reloading.</summary>
public sealed class Magazine : Step
{
    public Vector2 At = new(82, -30); // the middle of the upper end
    public float Width = 62;
    public float Length = 155;
    public float Lean = 6; // the angle in degrees; above 0, the lower end points forward
    public float Curve; // degrees that are added towards the lower end
    public float Half = 14; // half of the thickness
    public int Ribs = 4;
    public string Foot = "Grip"; // the colour of the base plate, or "none"

    public Magazine() => (Part, Paint) = (ModelPart.Magazine1, "Shell");

    protected override void Build(Kit k)
    {
        int n =
            Curve == 0 ? 1
            : k.Level == 0 ? 7
            : 3;
        Vector2 P(float t, float off)
        {
            var p = At;
            for (int i = 0; i < 20; i++)
            {
                float b = (Lean + Curve * t * (i + .5f) / 20) * Maths.DegToRad;
                p += new Vector2(MathF.Sin(b), -MathF.Cos(b)) * (t * Length / 20);
            }
            float a = (Lean + Curve * t) * Maths.DegToRad;
            return p + new Vector2(MathF.Cos(a), MathF.Sin(a)) * off;
        }
        float w = Width / 2;
        Vector2[] Strip(float t0, float t1, float a, float b, int m) =>
            [
                .. Enumerable.Range(0, m + 1).Select(i => P(Maths.Lerp(t0, t1, i / (float)m), b)),
                .. Enumerable.Range(0, m + 1).Select(i => P(Maths.Lerp(t1, t0, i / (float)m), a)),
            ];
        k.Slab(Strip(0, 1, -w, w, n), -Half, Half, 3);
        if (k.Level == 0)
        {
            if (Curve != 0)
            {
                // a long ridge on the side, as on sheet metal
                k.Paint(Paint, Shade * .72f);
                foreach (float z in new[] { -Half, Half })
                    k.Slab(Strip(.22f, .88f, -w * .30f, w * .05f, n), z - .9f, z + .9f, 0);
            }
            k.Paint("Accent");
            for (int i = 0; i < Ribs; i++)
                foreach (float z in new[] { -Half, Half })
                    k.Slab(Strip(.40f + i * .13f, .40f + i * .13f + 6 / Length, w * .15f, w * .95f, 1), z - 1.1f, z + 1.1f, 0);
        }
        if (Foot != "none")
        {
            k.Paint(Foot);
            k.Slab(Strip(1 - 3 / Length, 1 + 12 / Length, -w - 4, w + 4, 1), -Half - 2, Half + 2, 3);
        }
        k.Points["Magazine"] = new(P(.62f, 0), 0);
    }
}
