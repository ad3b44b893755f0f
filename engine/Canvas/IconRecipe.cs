namespace Korvanth.Engine;

/// <summary><c>&lt;Icon Path="Icons/Play" Shape="M6 3 L21 12 L6 21 Z"/&gt;</c> makes a sprite that is drawn anew for each size, in white.</summary>
public sealed class IconRecipe : Recipe<Sprite>
{
    public string Shape = "";

    /// <summary>Of the grid, which is 24 high.</summary>
    public float Width = 24;

    protected override Sprite Make() => new(new IconPath(Shape, Width));
}
