namespace Korvanth.Engine;

/// <summary>
/// <c>&lt;Icon Path="Icons/Play" Shape="M6 3 L21 12 L6 21 Z"/&gt;</c> creates a white sprite that is drawn separately for each size.
/// </summary>
public sealed class IconRecipe : Recipe<Sprite>
{
    public string Shape = "";

    /// <summary>On the grid, whose height is 24.</summary>
    public float Width = 24;

    protected override Sprite Make() => new(new IconPath(Shape, Width));
}
