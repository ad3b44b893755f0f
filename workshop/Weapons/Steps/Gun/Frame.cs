namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>The frame of a pistol with its grip and magazine.</summary>
public sealed class Frame : Step
{
    public float Back = -66;
    public float To = 124;
    public float Top = 19;
    public float Half = 13; // half of the thickness
    public float Low = -94; // the lower end of the grip
    public float Lean = 20; // how far the lower end of the grip lies behind its top
    public float Wide = 46; // the width of the grip
    public float Chin = 4; // the lower edge in front of the trigger guard
    public float Foot = 10; // how far the magazine sticks out below
    public string Handle = "Grip";

    protected override void Build(Kit k)
    {
        float b = Back,
            r = Wide;
        k.Side(Half, 3, b + 4, Top, b + 10, 4, b + 20, -6, -10, -8, 34, -6, 46, Chin - 4, To, Chin, To, Top);
        k.Paint(Handle);
        k.Side(
            Half + 1.5f,
            5,
            b - 4,
            Top - 4,
            b + 4,
            2,
            b - 4,
            -14,
            b - Lean,
            Low,
            b - Lean + r,
            Low,
            b - Lean + r + 5,
            Low + 18,
            -16,
            -34,
            -12,
            -8
        );
        k.Paint(Handle, 1.7f);
        for (int i = 0; i < 5; i++)
            foreach (float z in new[] { -Half - 1.5f, Half + 1.5f })
                k.Box(
                    Maths.Lerp(b + r * .55f, b - Lean + r * .55f, i / 5f + .18f),
                    Maths.Lerp(-18, Low, i / 5f + .12f),
                    z,
                    r * .5f,
                    5,
                    1.6f
                );
        k.Part(ModelPart.Magazine1);
        k.Paint("Metal", 1.3f);
        k.Slab([new(b + 10, -4), new(-20, -4), new(b - Lean + r - 5, Low - 2), new(b - Lean + 5, Low - 2)], -8, 8, 1);
        k.Paint("Accent", .9f);
        k.Side(Half, 2.5f, b - Lean - 1, Low + 1, b - Lean + r + 2, Low + 1, b - Lean + r + 1, Low - Foot, b - Lean - 3, Low - Foot);
        k.Part(ModelPart.Weapon);
        k.Points["RightGrip"] = new(b + 20, -46, 0);
        k.Points["LeftGrip"] = new(b + 36, -60, 14);
        k.Points["Magazine"] = new(b - Lean + r / 2, Low - 8, 0);
        k.Points["Butt"] = default;
    }
}
