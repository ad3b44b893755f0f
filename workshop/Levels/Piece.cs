namespace Korvanth.Workshop.Levels;

/// <summary>An element of a level's text. Its public fields are the element's attributes.</summary>
public abstract class Piece
{
    public string Name = "";

    /// <summary>The position and rotation, including those of its parents. The height is measured from the floor below it.</summary>
    [Runtime]
    public Matrix4x4 Spot = Matrix4x4.Identity;

    /// <summary>Adds the piece to the level's visible solid. The origin is its position on the floor.</summary>
    public virtual void Draw(Solid s, Level level) { }

    /// <summary>The shapes that stop players, shots or looks.</summary>
    public virtual IEnumerable<Shape> Shapes() => [];
}
