/*
 * Turns a table of surfaces into events for steps, landings, impacts and dropped things. Under
 * makes one layer for each surface with a Ground number, and the game's surface parameter selects
 * the layer that is heard. Bullet impacts use the separate Target number, and jumps ignore the
 * surface. The waves themselves come from the methods of Surface.
 */
using Korvanth.Engine.Sounds;

namespace Korvanth.Workshop.Sounds;

/// <summary>Steps, landings, hits and dropped things. Each is one event with a layer for each value of "surface_type".</summary>
public sealed class Ground : SoundRecipe
{
    /// <summary>
    /// The order matters: the first row supplies the jump sound for everyone. At least one row is
    /// required, as Events indexes it directly.
    /// </summary>
    [Items]
    public Surface[] Surfaces = [];

    public override IReadOnlyList<string> Knows => [SoundParameters.SurfaceType, SoundParameters.Velocity];

    public override IEnumerable<SoundEvent> Events()
    {
        // Both teams have the same steps but different equipment, so that players hear which team is near.
        yield return Under("/Steps/Ct/Step", "Step", 6, (s, d) => s.Step(d, 1, 0.9));
        yield return Under("/Steps/Ct/Land", "Land", 3, (s, d) => s.Land(d));
        yield return Event("/Steps/Ct/Jump", "Land", 3, Surfaces[0].Jump, -5);
        yield return Under("/Steps/Tr/Step", "Step", 6, (s, d) => s.Step(d, 0.9, 0.3));
        yield return Under("/Steps/Tr/Land", "Land", 3, (s, d) => s.Land(d));
        yield return Event("/Steps/Tr/Jump", "Land", 3, Surfaces[0].Jump, -5);
        yield return Under("/Steps/Around/Step", "StepAround", 8, (s, d) => s.Step(d, 1.1, 0.5));
        yield return Under("/Steps/Around/Land", "LandAround", 3, (s, d) => s.Land(d));
        yield return Event("/Steps/Around/Jump", "LandAround", 3, Surfaces[0].Jump, -5);

        yield return Under("/Impact/Blade", "Impact", 3, (s, d) => s.Blade(d));
        // The suffix goes on both path and group, giving "/Grenade/Drop" in "Bounce" and
        // "/Grenade/DropAround" in "BounceAround".
        foreach (var end in new[] { "", "Around" })
        {
            yield return Under("/Grenade/Drop" + end, "Bounce" + end, 3, (s, d) => s.Drop(d, 3100, 330));
            yield return Under("/Weapon/Drop" + end, "Drop" + end, 2, (s, d) => s.Drop(d, 1700, 170));
        }
        // Not built with Under, because that filters and selects by Ground. A row with a negative
        // Target gets no bullet layer.
        yield return new(
            Path + "/Impact/Bullet",
            "Impact",
            [.. Surfaces.Where(s => s.Target >= 0).Select(s => new Layer(6, s.Bullet).When(SoundParameters.SurfaceType, s.Target))]
        );
    }

    /// <summary>
    /// The takes count for each surface, so 6 takes and 5 surfaces make 30 recordings. Rows with a
    /// negative Ground are left out.
    /// </summary>
    private SoundEvent Under(string name, string group, int takes, Func<Surface, Dice, Wave> make) =>
        new(
            Path + name,
            group,
            [
                .. Surfaces
                    .Where(s => s.Ground >= 0)
                    .Select(s => new Layer(takes, dice => make(s, dice)).When(SoundParameters.SurfaceType, s.Ground)),
            ]
        );
}
