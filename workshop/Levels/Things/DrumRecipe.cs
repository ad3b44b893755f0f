namespace Korvanth.Workshop.Levels;

/// <summary>An upright cylinder for collisions, 1 m wide and high. The origin is at the middle of its base.</summary>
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
