/*
 * Clones a body or a pair of arms, dresses it in the mesh and material of an outfit, and puts a
 * weapon in its right hand. Person and Arms differ in the model and the asset paths, and both end
 * in GiveWeapon, which returns the animator of the character with the idle state already started.
 * The paths are built from the given names, so the asset folders must follow the same pattern.
 */
using Korvanth.Vashmere.Player;

namespace Korvanth.Tools;

/// <summary>Creates characters with weapons for pictures.</summary>
internal static class Cast
{
    /// <param name="look">A character and its outfit, such as "Guard/Harbour".</param>
    public static Animator Person(string look, string weapon, Vector3 at, float yaw = 0, int level = 0)
    {
        var person = EngineObject.Clone(Assets.Load<SceneObject>(PlayerAssets.CharacterModel)!);
        person.Transform.Position = at;
        person.Transform.EulerAngles = new(0, yaw, 0);
        // "Guard/Harbour" gives "Harbour", and the mesh path at level 0 becomes
        // Characters/Guard/Harbour/LOD0_Harbour. Without a slash IndexOf returns -1, so the whole
        // text is used.
        var name = look[(look.IndexOf('/') + 1)..];
        Dress(person.GetComponentInChildren<SkinnedRenderer>()!, $"Characters/{look}/LOD{level}_{name}", $"Characters/{look}_PBR");
        return GiveWeapon(person, PlayerAssets.CharacterSkeleton, weapon);
    }

    /// <summary>Creates first-person arms at a camera.</summary>
    /// <param name="look">A character, such as "Guard".</param>
    public static Animator Arms(string look, string weapon, Vector3 eye)
    {
        var arms = EngineObject.Clone(Assets.Load<SceneObject>(PlayerAssets.ArmsModel)!);
        arms.Transform.Position = eye;
        // Pairs by order: the first renderer gets part A and the second part G. Zip stops at the
        // shorter list, so further renderers keep what the model came with.
        foreach (var (renderer, part) in arms.GetComponentsInChildren<SkinnedRenderer>().Zip(["A", "G"]))
            Dress(renderer, $"Arms/{look}/{look}/LOD0_{look}_{part}", $"Arms/{look}/{look}_PBR");
        return GiveWeapon(arms, PlayerAssets.ArmsSkeleton, weapon);
    }

    private static void Dress(SkinnedRenderer renderer, string mesh, string material)
    {
        // Only the mesh is taken from the loaded renderer. The one in the scene stays in place.
        renderer.Mesh = (Assets.Load<SkinnedRenderer>(mesh) ?? throw new ArgumentException($"There is no {mesh}.")).Mesh;
        renderer.Material = Assets.Load<Material>(material);
    }

    private static Animator GiveWeapon(SceneObject person, string skeleton, string weapon)
    {
        var animator = person.AddComponent<Animator>();
        animator.Skeleton = Assets.Load<Skeleton>(skeleton);
        animator.Graph = Assets.Load<AnimatorGraph>(PlayerAssets.BodyMoves);
        // Single throws unless exactly one transform has this name, so a changed skeleton is
        // noticed here.
        var hand = person.GetComponentsInChildren<Transform>().Single(t => t.Name == BipedMap.RightHandNaming);
        var model = EngineObject.Clone(Assets.Load<SceneObject>($"Weapons/{weapon}/{weapon}_Model")!, hand);
        foreach (var renderer in model.GetComponentsInChildren<MeshRenderer>(true))
            renderer.Material = Assets.Load<Material>($"Weapons/{weapon}/{weapon}_PBR");
        model.AddComponent<Animator>().Graph = Assets.Load<AnimatorGraph>(PlayerAssets.WeaponMoves);
        animator.Play("Idle_" + weapon, 1);
        return animator;
    }
}
