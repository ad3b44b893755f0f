/*
 * Sweeps a round section along a closed circle of points, in the xy plane or, with Facing, in the
 * yz plane.
 */
namespace Korvanth.Workshop.Weapons.Steps;

/// <summary>A ring that is visible from the side or from the front.</summary>
public sealed class Loop : Step
{
    public Vector3 At;
    public float Radius = 12;
    public float Thick = 3;
    public bool Facing; // visible from the front

    protected override void Build(Kit k)
    {
        // Range(0, n + 1) repeats the first point at 360 degrees to close the ring: 19 points for
        // 18 segments of 20 degrees.
        int n = k.Level == 0 ? 18 : 9;
        // From level 2 on, a ring with Thick of 6 or less is left out.
        if (k.Level < 2 || Thick > 6)
            k.Solid.Tube(
                [
                    .. Enumerable
                        .Range(0, n + 1)
                        .Select(i => (MathF.Cos(i * MathF.Tau / n) * Radius, MathF.Sin(i * MathF.Tau / n) * Radius))
                        .Select(p => At + (Facing ? new Vector3(0, p.Item1, p.Item2) : new Vector3(p.Item1, p.Item2, 0))),
                ],
                _ => new(Thick),
                k.Sides(7),
                false
            );
    }
}
