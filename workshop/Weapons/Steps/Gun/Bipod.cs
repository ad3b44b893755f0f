/*
 * Draws a block at At and two legs that run forward from it, with a foot at the end of each.
 */
namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>A bipod, folded forward.</summary>
public sealed class Bipod : Step
{
    public Vector2 At = new(420, 4);
    public float Length = 150;

    protected override void Build(Kit k)
    {
        k.Box(At.X, At.Y, 0, 26, 16, 30, 3);
        // The factor .9 brings the feet a little closer together than the upper ends: 14 becomes
        // 12.6. Leg and foot share it, so they stay joined.
        foreach (float z in new[] { -14f, 14f })
        {
            k.Solid.Rod(new(At.X, At.Y - 4, z), new(At.X + Length, At.Y - 12, z * .9f), 5.5f, 5, k.Sides(8));
            k.Box(At.X + Length, At.Y - 12, z * .9f, 20, 13, 13, 3);
        }
    }
}
