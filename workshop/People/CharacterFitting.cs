using Korvanth.Engine.Animation;

namespace Korvanth.Workshop.People;

/// <summary>A character while its model is built: the outfit, and the parts that are finished.</summary>
internal sealed class CharacterFitting(Outfit outfit, float cell)
{
    public Solid Solid { get; } = new() { UvScale = 2.2f, EdgeTint = new(1.45f) };
    public Outfit Outfit => outfit;

    /// <summary>The size of the mesh's cells in metres.</summary>
    public float Cell => cell;

    /// <summary>Ties the parts that are added next to this bone.</summary>
    public void On(Bone bone) => Solid.Bone = (byte)bone;

    /// <summary>Adds a pouch, a plate or a buckle.</summary>
    public void Piece(
        Vector3 at,
        Vector3 size,
        string color,
        float yaw = 0,
        float gloss = 0.1f,
        float bevel = 0.008f,
        Mat material = Mat.Cloth
    )
    {
        Solid.Paint(material, color, gloss);
        Solid.Push(Place.At(at.X, at.Y, at.Z, yaw));
        Solid.Box(default, size, bevel);
        Solid.Pop();
    }

    /// <summary>Adds a strap around an upright limb.</summary>
    public void Strap(Vector3 middle, float radius, float high, float widening = 0, int sides = 14)
    {
        Solid.Push(Matrix4x4.CreateTranslation(middle));
        Solid.Lathe(sides, false, new(radius, -high / 2), new(radius + widening, high / 2));
        Solid.Pop();
    }
}
