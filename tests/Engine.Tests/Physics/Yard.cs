/*
 * Builds simple level objects for tests: Box and Walker place an object with one component through
 * Put, Ground is a Box, and Floor returns a bare mesh without an object.
 */
namespace Korvanth.Tests.Engine;

/// <summary>Short methods that build levels for tests.</summary>
internal static class Yard
{
    /// <summary>
    /// The object is placed and turned before the component is added, so the component is created
    /// in its final place.
    /// </summary>
    public static T Put<T>(string name, Vector3 at, int layer = 0, Vector3 turn = default)
        where T : Component
    {
        var o = new SceneObject(name) { Layer = layer };
        o.Transform.Position = at;
        o.Transform.EulerAngles = turn;
        return o.AddComponent<T>();
    }

    /// <summary>A box. <paramref name="at"/> is the middle of its lower side.</summary>
    public static BoxCollider Box(Vector3 at, Vector3 size, int layer = 0, Vector3 turn = default)
    {
        var box = Put<BoxCollider>("Box", at, layer, turn);
        box.Size = size;
        box.Center = new(0, size.Y / 2, 0);
        return box;
    }

    /// <summary>
    /// The box is 1 high and its lower side is at y = -1, so tests stand things on y = 0.
    /// </summary>
    public static BoxCollider Ground(float size = 40) => Box(new(0, -1, 0), new(size, 1, size));

    public static CharacterCapsule Walker(Vector3 at) => Put<CharacterCapsule>("Walker", at, Physics.Layer("Player"));

    /// <summary>A square floor.</summary>
    public static Mesh Floor(float half) =>
        new()
        {
            Vertices = [new(-half, 0, -half), new(-half, 0, half), new(half, 0, half), new(half, 0, -half)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
}
