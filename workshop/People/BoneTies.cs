namespace Korvanth.Workshop.People;

/// <summary>Ties each point of a mesh to the two nearest bones, so that the mesh bends smoothly.</summary>
/// <param name="Rods">The bones as rods. A bone can have several.</param>
/// <param name="Softness">The width of the transition between two bones, in metres.</param>
/// <param name="Depth">How deep inside of a rod distances are still compared, in metres.</param>
internal sealed record BoneTies((int Bone, Vector3 From, Vector3 To, float Radius)[] Rods, float Softness, float Depth)
{
    /// <returns>The nearest bone, the second one, and the share of the second one.</returns>
    public (byte First, byte Other, float Share) At(Vector3 point)
    {
        const float far = 9;
        float nearest = far,
            second = far;
        int first = 0,
            other = 0;
        foreach (var (bone, from, to, radius) in Rods)
        {
            var way = to - from;
            var along = Math.Clamp(Vector3.Dot(point - from, way) / way.LengthSquared(), 0, 1);
            var distance = MathF.Max((point - from - way * along).Length() - radius, -Depth) + Softness;
            if (bone == first && nearest < far)
                nearest = MathF.Min(nearest, distance);
            else if (distance < nearest)
                (second, other, nearest, first) = (nearest, first, distance, bone);
            else if (bone == other)
                second = MathF.Min(second, distance);
            else if (distance < second)
                (second, other) = (distance, bone);
        }
        float pull = 1 / (nearest * nearest * nearest),
            otherPull = 1 / (second * second * second);
        return ((byte)first, (byte)other, otherPull / (pull + otherPull));
    }
}
