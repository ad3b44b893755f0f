namespace Korvanth.Workshop.Levels;

/// <summary>A cube with sides of 1 m. Its middle is at the origin.</summary>
public sealed class BoxRecipe : Recipe<Mesh>
{
    protected override Mesh Make()
    {
        var box = new Solid();
        box.Paint(Mat.Plain, "#FFFFFF");
        box.Box(Vector3.Zero, Vector3.One);
        return new Mesh(box);
    }
}
