namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>The ejection port and the bolt behind it, which moves.</summary>
public sealed class Port : Step
{
    public Vector2 At = new(100, 60);
    public float Length = 84;
    public float High = 20;
    public float Half = 23.6f; // the distance from the middle of the gun to its side
    public bool Lever = true; // whether there is a charging handle on the left side
    public Vector2 LeverAt = new(150, 64);

    protected override void Build(Kit k)
    {
        k.Paint("Dark");
        foreach (float z in new[] { -Half, Half })
            k.Box(At.X, At.Y, z, Length, High, 2);
        k.Part(ModelPart.Gunlock1);
        k.Paint("Steel", .62f);
        foreach (float z in new[] { -Half - .6f, Half + .6f })
            k.Box(At.X - Length * .09f, At.Y, z, Length * .68f, High * .62f, 2, .7f);
        if (Lever)
        {
            k.Paint("Grip", 1.8f);
            k.Box(LeverAt.X, LeverAt.Y, Half + 8, 20, 11, 19, 3);
        }
        k.Part(ModelPart.Weapon);
        k.Points["Bolt"] = Lever ? new(LeverAt, 38) : new(At, 0);
    }
}
