using Korvanth.Engine.Animation;
using Korvanth.Workshop.Items;

namespace Korvanth.Workshop.People;

/// <summary>
/// The meshes, materials and portraits of all outfits: "Characters/Guard/Harbour/LOD0_Harbour", "Arms/Guard/Guard/LOD0_Guard_G" and
/// "Characters/Guard/Harbour/Portrait". Each is made when it is first needed.
/// </summary>
public sealed class Wardrobe : ComputedAssets
{
    /// <summary>
    /// For each level of detail, the size of the mesh's cells in metres and the highest number of triangles. Without a graphics card, nine
    /// characters must not take more than 3 ms. The last level is for a character close to the camera.
    /// </summary>
    private static readonly (float Cell, int Triangles)[] _levels =
    [
        (0.0155f, int.MaxValue),
        (0.024f, 4000),
        (0.024f, 2500),
        (0.024f, 1500),
        (0.0155f, 14000),
    ];
    private static readonly float[] _coarse = [1, 1.7f, 1.9f, 2.2f];

    private const int PortraitSize = 256;

    private static readonly Fleeting<(string, int), Solid> _bodies = new(k => MakeBody(k.Item1, k.Item2));
    private static readonly Fleeting<(string, int), Solid> _sleeves = new(k =>
        Kept<ArmsWear>(k.Item1, k.Item2, wear => OwnArmsModel.Sleeves(wear, _coarse[k.Item2]), "sleeves")
    );
    private static readonly Fleeting<(string, int), Solid> _gloves = new(k =>
        Kept<ArmsWear>(k.Item1, k.Item2, wear => OwnArmsModel.GlovePair(wear, _coarse[k.Item2]), "gloves")
    );

    private static readonly Shared<(string, int), Task> _comingBodies = new(k => Workers.Run(() => _ = _bodies[k]));
    private static readonly Shared<(string, int), Task> _comingArms = new(k => Workers.Run(() => (_, _) = (_sleeves[k], _gloves[k])));

    public static string PathOfBody(string character, string outfit) => $"Characters/{character}/{outfit}";

    public static string PathOfBodyMesh(string character, string outfit, int level) =>
        $"{PathOfBody(character, outfit)}/LOD{level}_{outfit}";

    public static string PathOfArms(string arms) => $"Arms/{arms}/{arms}";

    public static string PathOfSleeves(string arms, int level) => $"{PathOfArms(arms)}/LOD{level}_{arms}_A";

    public static string PathOfGloves(string arms, int level) => $"{PathOfArms(arms)}/LOD{level}_{arms}_G";

    /// <summary>Builds the shape of a body on another thread. Its model is then made at once.</summary>
    public static Task PrepareBody(string character, string outfit, int level) => _comingBodies[(PathOfBody(character, outfit), level)];

    /// <summary>The same for first-person arms.</summary>
    public static Task PrepareArms(string name, int level) => _comingArms[($"Arms/{name}", level)];

    private static Solid MakeBody(string path, int level)
    {
        var (cell, triangles) = _levels[level];
        // Building takes much longer than simplifying, so models with cells of the same size are built once.
        var first = Array.FindIndex(_levels, other => other.Cell == cell);
        return Kept<Outfit>(
            path,
            level,
            outfit => first == level ? Soldier.Build(outfit, cell, triangles) : Lighter(MakeBody(path, first), triangles)
        );
    }

    private static Solid Lighter(Solid body, int triangles)
    {
        Simplifier.Reduce(body, triangles);
        return body;
    }

    private static Solid Kept<T>(string path, int level, Func<T, Solid> make, string part = "body")
        where T : DataAsset
    {
        var wear = Assets.Load<T>(path)!;
        return ShapeCache.Get($"{part} {level} {Json.Write(wear)}", () => make(wear));
    }

    public Wardrobe()
    {
        foreach (var outfit in Assets.LoadAll<Outfit>("Characters"))
        {
            var path = PathOfBody(outfit.Character, outfit.Name);
            AddLooks(path, material => material.Gleam = Color.Parse(outfit.Team));
            Add(
                $"{path}/Portrait",
                () =>
                    LatePictures.Current.Keep(
                        $"Portrait-{outfit.Character}-{outfit.Name}",
                        () => Json.Write(outfit),
                        PortraitSize,
                        PortraitSize,
                        () => Portrait.Make(_bodies[(path, 0)], PortraitSize).Upright()
                    )
            );
            for (int level = 0; level < _levels.Length; level++)
                Add(PathOfBodyMesh(outfit.Character, outfit.Name, level), path, level, _bodies, Body);
        }
        foreach (var wear in Assets.LoadAll<ArmsWear>("Arms"))
        {
            var path = $"Arms/{wear.Name}";
            AddLooks(PathOfArms(wear.Name), _ => { });
            for (int level = 0; level < _coarse.Length; level++)
            {
                Add(PathOfSleeves(wear.Name, level), path, level, _sleeves, OwnArmsModel.BindPoses);
                Add(PathOfGloves(wear.Name, level), path, level, _gloves, OwnArmsModel.BindPoses);
            }
        }
    }

    private void Add(string path, string wear, int level, Fleeting<(string, int), Solid> solids, Func<Matrix4x4[]> bind) =>
        AddModel(
            path,
            model =>
                model.AddComponent<SkinnedRenderer>().Mesh = new Mesh(() => solids[(wear, level)], byMaterial: false) { BindPoses = bind() }
        );

    private static Matrix4x4[] Body()
    {
        var poses = new Matrix4x4[(int)Bone.BodyCount];
        for (int i = 0; i < poses.Length; i++)
            Matrix4x4.Invert(Joints.Bind((Bone)i), out poses[i]);
        return poses;
    }
}
