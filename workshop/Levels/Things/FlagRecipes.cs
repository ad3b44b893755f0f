namespace Korvanth.Workshop.Levels;

/// <summary>
/// The cloth of a flag with a lighter stripe, visible from both sides. One edge lies on the y axis. The mesh is fine enough to wave.
/// </summary>
public sealed class FlagClothRecipe : Recipe<Mesh>
{
    private const int Columns = 10,
        Rows = 6;

    public float Width = 1;
    public float Height = 0.65f;
    public string Color = "#FFFFFF";
    public string Stripe = "#F5F0E4";

    protected override Mesh Make()
    {
        var cloth = new Solid();
        for (int row = 0; row < Rows; row++)
        {
            cloth.Paint(Mat.Cloth, row is 2 or 3 ? Stripe : Color, 0.1f);
            for (int column = 0; column < Columns; column++)
                foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX])
                    cloth.Poly(side, At(column, row), At(column + 1, row), At(column + 1, row + 1), At(column, row + 1));
        }
        return new Mesh(cloth);

        // The cloth hangs down from the origin.
        Vector3 At(int column, int row) => new(0, -Height * row / Rows, Width * column / Columns);
    }
}

/// <summary>A flagpole with a ball at the top and a base.</summary>
public sealed class FlagPoleRecipe : Recipe<Mesh>
{
    public float Height = 1.9f;
    public string Color = "#D9CDBB";

    protected override Mesh Make()
    {
        var pole = new Solid();
        pole.Paint(Mat.Wood, Color, 0.3f);
        pole.Lathe(10, true, new(0.16f, 0), new(0.16f, 0.03f), new(0.03f, 0.06f), new(0.022f, Height));
        pole.Paint(Mat.Metal, "#E8C84A", 0.7f);
        pole.Ball(new(0, Height + 0.03f, 0), new(0.05f));
        return new Mesh(pole);
    }
}
