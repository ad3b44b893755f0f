namespace Korvanth.Workshop.Levels;

/// <summary>Something round to collide with: a metre wide and high, standing on its origin.</summary>
public sealed class DrumRecipe : Recipe<Mesh>
{
    public int Sides = 12;

    protected override Mesh Make()
    {
        var drum = new Solid();
        drum.Lathe(Sides, true, new(0.5f, 0), new(0.5f, 1));
        return new Mesh(drum);
    }
}
