using Korvanth.Workshop.Buildings;

namespace Korvanth.Workshop.Levels;

/// <summary>A carved pumpkin with a band in the colour of a team. The origin is its middle.</summary>
public sealed class PumpkinRecipe : Recipe<Mesh>
{
    public float Radius = 0.2f;

    /// <summary>The colour of the band. Empty for a pumpkin without one.</summary>
    public string Band = "";

    protected override Mesh Make()
    {
        var pumpkin = new Solid();
        Harvest.Pumpkin(pumpkin, new(0, -Radius * 0.78f, 0), Radius, seed: 0, isCarved: true);
        if (Band != "")
        {
            pumpkin.Paint(Mat.Cloth, Band, 0.2f);
            pumpkin.Lathe(
                14,
                true,
                new(Radius * 0.72f, Radius * 0.52f),
                new(Radius * 0.78f, Radius * 0.6f),
                new(Radius * 0.5f, Radius * 0.78f)
            );
        }
        return new Mesh(pumpkin);
    }
}
