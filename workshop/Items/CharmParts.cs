namespace Korvanth.Workshop.Items;

/// <summary>The models of charms and of the links of their chains. The origin of a charm is the point by which it hangs.</summary>
public sealed class CharmParts : ComputedAssets
{
    private const float Wire = 0.0008f;
    private const int Sides = 20;
    private const int CoarseTriangles = 1500;

    public CharmParts()
    {
        Add("Inventory/Charm/Parts/Mount", () => Link(drop: 0.001f, high: 0.0024f, wide: 0.0024f, isAcross: true));
        Add("Inventory/Charm/Parts/Link", () => Link(drop: 0.0035f, high: 0.0046f, wide: 0.0022f, isAcross: false));
        Add("Inventory/Charm/Parts/Ring", () => Link(drop: 0.0036f, high: 0.0046f, wide: 0.0046f, isAcross: true));
    }

    /// <param name="drop">Metres from the joint down to the middle of the link.</param>
    /// <param name="isAcross">The link points away from the weapon instead of lying along it.</param>
    private static Mesh Link(float drop, float high, float wide, bool isAcross)
    {
        var solid = new Solid();
        solid.Paint(Mat.Plain, "#FFFFFF", 1);
        Loop(solid, new(0, -drop, 0), high, wide, isAcross);
        return new Mesh(solid, byMaterial: false);
    }

    private static void Loop(Solid solid, Vector3 middle, float high, float wide, bool isAcross)
    {
        var path = new Vector3[Sides + 1];
        for (var i = 0; i < path.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Sides);
            path[i] = middle + new Vector3(isAcross ? 0 : cos * wide, sin * high, isAcross ? cos * wide : 0);
        }
        solid.Tube(path, _ => new(Wire), 8, caps: false);
    }

    /// <summary>A charm with an eyelet for the last link, and its coarse mesh for slow computers.</summary>
    public static (Mesh Fine, Mesh Coarse) Charm(Item item)
    {
        var words = item.Art.Split(' ');
        var model = SmallModel.Make(words[1], words[2..], 1.3f);
        // The face of a charm looks along z. The joint on the weapon looks the same way.
        var turned = Matrix4x4.CreateRotationY(-MathF.PI / 2);
        var top = Top(model.Vertices.Select(v => Vector3.Transform(v.Position, turned)));
        var hanging = new Solid();
        hanging.Add(model, turned * Matrix4x4.CreateTranslation(-top - new Vector3(0, 0.002f, 0)));
        hanging.Paint(Mat.Plain, "#C9D3DA", 1);
        Loop(hanging, new(0, -0.0014f, 0), 0.0026f, 0.002f, isAcross: false);
        var fine = new Mesh(hanging, byMaterial: false);
        Simplifier.Reduce(hanging, CoarseTriangles);
        return (fine, new Mesh(hanging, byMaterial: false));
    }

    /// <summary>Returns the highest point near the middle. Most charms hang straight from there.</summary>
    private static Vector3 Top(IEnumerable<Vector3> corners)
    {
        const float near = 0.005f;
        var top = new Vector3(0, float.MinValue, 0);
        foreach (var corner in corners)
            if (corner.Y > top.Y && MathF.Abs(corner.X) < near)
                top = corner;
        return top;
    }
}
