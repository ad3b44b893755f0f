/*
 * Draws a small sight in its own coordinates, which one matrix scales by Size and moves to At. At
 * level 0 the window is a frame of strips with a glowing dot; at other levels one block replaces
 * it. Both Push calls need their Pop, and the part must return to Weapon, or later steps would
 * inherit them.
 */
namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>A reflex sight: a window with a glowing dot.</summary>
public sealed class Reflex : Step
{
    public Vector2 At = new(30, 99);
    public float Size = 1;

    protected override void Build(Kit k)
    {
        // Scaling comes before the move, so Size does not shift At.
        k.Solid.Push(Matrix4x4.CreateScale(Size) * Matrix4x4.CreateTranslation(At.X, At.Y, 0));
        k.Paint("Grip", 1.25f);
        k.Box(0, 6, 0, 66, 12, 28, 3);
        k.Box(16, 14, 0, 26, 9, 34, 3);
        k.Part(ModelPart.Sight);
        Vector2[] o = [new(-15, 16), new(-19, 24), new(-19, 38), new(-14, 45), new(14, 45), new(19, 38), new(19, 24), new(15, 16)];
        if (k.Level == 0)
        {
            k.Solid.Push(Place.Of(Vector3.UnitZ, Vector3.UnitY, -Vector3.UnitX, default));
            // Eight points give seven strips: the outline stays open at the bottom, where the base
            // closes it.
            for (int i = 0; i + 1 < o.Length; i++)
            {
                // d lengthens a strip by 1 at both ends so that neighbours overlap at the corners.
                // n points outwards, so the 3.6 of thickness does not narrow the window.
                var d = Vector2.Normalize(o[i + 1] - o[i]);
                var n = new Vector2(-d.Y, d.X) * 3.6f;
                k.Solid.Slab([o[i] - d, o[i + 1] + d, o[i + 1] + n + d, o[i] + n - d], -26, -6, .8f);
            }
            k.Solid.Pop();
            k.Part(ModelPart.SightReticle);
            k.Paint("#FF5A3C");
            k.Solid.Glow = .12f;
            k.Solid.Box(new Vector3(15, 31, 0), new(.3f, 1.5f, 1.5f));
            k.Solid.Glow = 0;
            k.Part(ModelPart.Weapon);
            k.Paint("Accent");
            k.Box(-20, 12.5f, 0, 8, 2, 12);
            k.Box(-12, 7, 14.2f, 10, 6, 2);
        }
        else
            k.Side(17, 0, 7, 14, 25, 14, 25, 47, 7, 47);
        k.Part(ModelPart.Weapon);
        k.Solid.Pop();
        // This is outside the matrix, so the dot's height of 31 is scaled by hand: 99 + 31 = 130
        // for a Size of 1.
        k.Points["Sight"] = new(At.X, At.Y + 31 * Size, 0);
    }
}
