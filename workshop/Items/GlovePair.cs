using System.Runtime.InteropServices;
using Korvanth.Workshop.People;

namespace Korvanth.Workshop.Items;

/// <summary>A pair of gloves for their picture. The cloth shows the skin, cuffs and knuckles its accent.</summary>
public static class GlovePair
{
    private static readonly Lazy<Solid> _pair = new(() => ShapeCache.Get("pair of gloves", Make));
    private static readonly Vector3 _accent = new(0.55f, 0.16f, 0.05f);

    public static Solid Get() => _pair.Value;

    private static Solid Make()
    {
        var solid = new Solid { UvScale = 3 };
        foreach (var left in (ReadOnlySpan<bool>)[true, false])
        {
            var from = solid.Vertices.Count;
            solid.Push(HeldUp(left));
            Gloves.Glove(solid, left, 0.0042f, "#C0C0C0", "#9A9A9A", 0.16f);
            Cuff(solid);
            solid.Pop();
            // The pattern runs from the wrist to the fingertips, like on the gloves of a character.
            foreach (ref var v in CollectionsMarshal.AsSpan(solid.Vertices)[from..])
                v.LightUv = SkinFrame.OnGlove(v.Position.Y, 0.16f + (left ? -1 : 1) * v.Position.Z);
        }
        Gloves.TakeSkin(solid);
        for (int triangle = 0; triangle < solid.TriangleMaterials.Count; triangle++)
        for (int corner = 0; corner < 3; corner++)
        {
            ref var v = ref CollectionsMarshal.AsSpan(solid.Vertices)[solid.Indices[triangle * 3 + corner]];
            var isDark = v.Tint.X < 0.1f;
            if (solid.TriangleMaterials[triangle] != Mat.Cloth && !isDark)
                v.Tint = _accent;
        }
        Occlusion.Shade(solid, 0.03f, 32);
        return solid;
    }

    /// <summary>Places the gloves side by side with the fingers up. One shows its palm, the other its back.</summary>
    private static Matrix4x4 HeldUp(bool left) =>
        (left ? Matrix4x4.CreateRotationZ(180 * Maths.DegToRad) : Matrix4x4.Identity)
        * Matrix4x4.CreateRotationX((left ? -76 : -102) * Maths.DegToRad)
        * Matrix4x4.CreateTranslation(left ? new(-0.035f, 0.018f, 0.066f) : new(0.02f, 0, -0.044f));

    private static void Cuff(Solid solid)
    {
        solid.Paint(Mat.Plain, "#E07030", 0.2f);
        solid.Push(Matrix4x4.CreateScale(0.80f, 1, 1));
        solid.Rod(new(0, 0, -0.056f), new(0, 0, -0.012f), 0.0350f, 0.0335f, 26, true, 0.004f);
        solid.Paint(Mat.Plain, "#22282E", 0.3f);
        solid.Rod(new(0, 0, -0.040f), new(0, 0, -0.030f), 0.0362f, 0.0356f, 26, false);
        solid.Pop();
    }
}
