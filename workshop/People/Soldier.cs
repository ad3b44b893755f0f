namespace Korvanth.Workshop.People;

/// <summary>
/// Builds the model of a character from an outfit. Clothes and boots are smooth shapes, and equipment is made of bevelled boxes. A
/// character is 1.84 m tall with the helmet. Head, hands and boots are slightly too large, so that they are visible from a distance.
/// </summary>
public static class Soldier
{
    /// <param name="cell">The size of the mesh's cells in metres.</param>
    /// <param name="triangles">The most triangles that the model may have.</param>
    public static Solid Build(Outfit outfit, float cell, int triangles = int.MaxValue)
    {
        var fitting = new CharacterFitting(outfit, cell);
        SoldierClothes.Build(fitting);
        foreach (var left in (ReadOnlySpan<bool>)[true, false])
            SoldierLimbs.Build(fitting, left);
        SoldierVest.Build(fitting);
        SoldierBelt.Build(fitting);
        SoldierHead.Build(fitting);
        Occlusion.Shade(fitting.Solid, 0.16f, 48, 0.92f, true);
        Simplifier.Reduce(fitting.Solid, triangles);
        return fitting.Solid;
    }
}
