/*
 * Builds a bolt with its handle and knob as a moving part, all placed relative to one position,
 * and records a named point at the knob.
 */
namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>The bolt of a bolt-action rifle. It moves.</summary>
public sealed class TurnBolt : Step
{
    public Vector2 At = new(-80, 46);
    public float Reach = 64;
    public string Knob = "Grip";

    protected override void Build(Kit k)
    {
        k.Part(ModelPart.Gunlock1);
        k.Paint("Steel");
        k.Rod(new(At.X - 80, At.Y), new(At.X + 130, At.Y), 9.5f, -1, 10, 1.5f);
        k.Solid.Rod(new(At.X, At.Y, -8), new(At.X - 6, At.Y - 22, -Reach), 5, 5, k.Sides(8));
        k.Paint(Knob, 1.3f);
        k.Solid.Ball(new(At.X - 6, At.Y - 24, -Reach - 4), new(13), k.Sides(12), k.Level == 0 ? 7 : 4);
        // Switches back, or shapes added later would move with the bolt.
        k.Part(ModelPart.Weapon);
        // By default (-86, 22, -70), 2 beyond the knob's centre.
        k.Points["RightBolt"] = new(At.X - 6, At.Y - 24, -Reach - 6);
    }
}
