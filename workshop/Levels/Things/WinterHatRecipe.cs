namespace Korvanth.Workshop.Levels;

/// <summary>A red winter hat with a white rim and a pompom. The origin is at the rim.</summary>
public sealed class WinterHatRecipe : Recipe<Mesh>
{
    protected override Mesh Make()
    {
        var hat = new Solid();
        hat.Paint(Mat.Cloth, "#C8302A", 0.2f);
        hat.Lathe(14, true, new(0.15f, 0), new(0.14f, 0.08f), new(0.09f, 0.2f), new(0.03f, 0.32f));
        hat.Paint(Mat.Cloth, "#F5F1E8", 0.1f);
        hat.Lathe(14, true, new(0.15f, -0.03f), new(0.18f, 0), new(0.18f, 0.04f), new(0.14f, 0.07f));
        hat.Ball(new(0, 0.34f, 0), new(0.05f));
        return new Mesh(hat);
    }
}
