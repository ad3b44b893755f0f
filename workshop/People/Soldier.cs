using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>
/// Makes a soldier from an outfit: soft clay for cloth and boots, bevelled solids for gear, every piece tied to a bone. A soldier is 1.84 m
/// tall with the helmet. Head, hands and boots are a little too large, so that they are easy to see from afar.
/// </summary>
public static class Soldier
{
    /// <param name="cell">size of the mesh's cells in metres: fineness</param>
    /// <param name="triangles">The most triangles that the model may have.</param>
    public static Solid Build(Outfit outfit, float cell, int triangles = int.MaxValue)
    {
        var fitting = new Fitting(outfit, cell);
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
