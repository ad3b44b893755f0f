using System.Runtime.InteropServices;

namespace Korvanth.Workshop.Items;

/// <summary>A pair of gloves held up for their picture; cloth takes a skin, knuckles the accent.</summary>
public static class GlovePair
{
    private static readonly Lazy<Solid> _pair = new(Make);

    public static Solid Get() => _pair.Value;

    private static Solid Make()
    {
        var s = new Solid { UvScale = 3 };
        foreach (bool left in new[] { true, false })
        {
            int from = s.Vertices.Count;
            var up = Matrix4x4.CreateRotationX(-90 * Maths.DegToRad);
            s.Push(
                (left ? Matrix4x4.CreateRotationZ(180 * Maths.DegToRad) : Matrix4x4.Identity)
                    * up
                    * Matrix4x4.CreateRotationX((left ? 14 : -12) * Maths.DegToRad)
                    * Matrix4x4.CreateTranslation(left ? -.035f : .02f, left ? .018f : 0, left ? .066f : -.044f)
            );
            People.Gloves.Glove(s, left, .0042f, "#C0C0C0", "#9A9A9A", .16f);
            // the cuff
            s.Paint(Mat.Plain, "#E07030", .2f);
            s.Push(Matrix4x4.CreateScale(.80f, 1, 1));
            s.Rod(new(0, 0, -.056f), new(0, 0, -.012f), .0350f, .0335f, 26, true, .004f);
            s.Paint(Mat.Plain, "#22282E", .3f);
            s.Rod(new(0, 0, -.040f), new(0, 0, -.030f), .0362f, .0356f, 26, false);
            s.Pop();
            s.Pop();
            var vs = CollectionsMarshal.AsSpan(s.Vertices)[from..];
            foreach (ref var v in vs)
            {
                // the pattern runs from the wrist to the finger tips, as the glove's own texture does
                v.LightUv = new((v.Position.Y + .06f) / .3f, (.16f + (left ? -1 : 1) * v.Position.Z) / .3f / SkinFrame.Aspect);
            }
        }
        var all = CollectionsMarshal.AsSpan(s.Vertices);
        for (int t = 0; t < s.TriangleMaterials.Count; t++)
        for (int k = 0; k < 3; k++)
        {
            ref var v = ref all[s.Indices[t * 3 + k]];
            bool cloth = s.TriangleMaterials[t] == Mat.Cloth;
            v.Light.Y = cloth ? 1 : 0;
            v.Light.W = cloth ? Math.Clamp(.46f * MathF.Pow(v.Tint.X / .53f, .6f), .2f, .62f) : .43f;
            if (!cloth)
                v.Tint = v.Tint.X < .1f ? v.Tint : new(.55f, .16f, .05f);
        }
        Occlusion.Shade(s, .03f, 32);
        return s;
    }
}
