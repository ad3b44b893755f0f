namespace Korvanth.Workshop.Weapons;

/// <summary>Builds the objects of a weapon: the body, and a child for each part that can move.</summary>
internal static class WeaponShapes
{
    /// <summary>These parts are only visible during some animations, for example a cartridge in the hand.</summary>
    private static bool IsHiddenAtFirst(ModelPart part) => part is ModelPart.Cartridge1 or ModelPart.IndicatorLighted;

    private static ModelPart PartOf(Solid solid, int triangle) => (ModelPart)solid.Vertices[solid.Indices[triangle * 3]].Bone0;

    /// <summary>All levels of detail have the same parts in the same order. Parts that are too small for a level are empty.</summary>
    public static void Build(SceneObject root, WeaponModel model, int level)
    {
        root.AddComponent<MeshRenderer>().Mesh = PartMesh(ModelPart.Weapon);
        foreach (var part in model.Parts)
            if (part != ModelPart.Weapon)
            {
                var child = SceneObject.Template(part.ToString(), root);
                child.AddComponent<MeshRenderer>().Mesh = PartMesh(part);
                child.SetActive(!IsHiddenAtFirst(part));
            }

        Mesh PartMesh(ModelPart part) => MeshOf(model, level, there => there == part);
    }

    private static Mesh MeshOf(WeaponModel model, int level, Predicate<ModelPart> take) =>
        new(() => model.Levels[level], (solid, triangle) => take(PartOf(solid, triangle)), byMaterial: false);

    /// <summary>The finest level of detail, with the points for muzzle flashes, counters and lamps.</summary>
    public static void BuildWithPoints(SceneObject root, WeaponModel model)
    {
        Build(root, model, 0);
        foreach (var (name, at) in model.Points)
            if (name == "Lamp" || name.StartsWith("MuzzlePoint", StringComparison.Ordinal))
                SceneObject.Template(name, root).Transform.LocalPosition = at;
        if (model.Counter != default)
            SceneObject
                .Template("StatTrack", root)
                .Transform.SetLocal(model.Counter.Translation, Quaternion.CreateFromRotationMatrix(model.Counter));
    }

    /// <summary>The whole weapon as one mesh, for weapons on the ground and on racks.</summary>
    public static void BuildWhole(SceneObject root, WeaponModel model, int level) =>
        root.AddComponent<MeshRenderer>().Mesh = MeshOf(model, level, part => !IsHiddenAtFirst(part));

    /// <summary>The joint of a charm and the shapes with which it collides.</summary>
    public static void BuildCharmJoint(SceneObject joint, WeaponModel model)
    {
        // The joint's z axis points away from the left side of the weapon.
        joint.Transform.SetLocal(model.Charm, Maths.AngleAxis(-90, Vector3.UnitY));
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var v in model.Levels[0].Vertices)
            if (MathF.Abs(v.Position.Z - model.Charm.Z) < 0.03f && v.Position.Y > model.Charm.Y - 0.08f)
                (low, high) = (Vector3.Min(low, v.Position), Vector3.Max(high, v.Position));
        // Handles stick out, but the charm hangs beside them.
        low.X = MathF.Max(low.X, model.Charm.X + 0.002f);
        var box = joint.AddComponent<BoxCollider>();
        box.Center = Vector3.Transform((low + high) / 2 - model.Charm, Maths.AngleAxis(90, Vector3.UnitY));
        box.Size = new(high.Z - low.Z, high.Y - low.Y, high.X - low.X);
    }

    public static void Show(SceneObject root, Solid solid) => root.AddComponent<MeshRenderer>().Mesh = new Mesh(solid, byMaterial: false);
}
