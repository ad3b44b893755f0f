using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Main.Play;

/// <summary>
/// Puts gloves on a character in the menu. Gloves are made for the first-person arms, whose hands have finger bones. A character has none,
/// so it borrows the finger bones of an invisible pair of arms that holds the same weapon.
/// </summary>
internal sealed class MenuGloves(SceneObject body)
{
    private const string Hand = "Hand";
    private const string Finger = "Finger";

    private readonly Dictionary<string, Transform> _bones = body.GetComponentsInChildren<Transform>().ToDictionary(bone => bone.Name);

    /// <summary>The invisible arms and the fingers taken from them. They are destroyed with the gloves.</summary>
    private readonly List<SceneObject> _lent = [];

    public IEnumerator Wear(InventoryId gloves, WeaponId weapon)
    {
        foreach (var part in _lent)
            EngineObject.Destroy(part);
        _lent.Clear();
        if (gloves == InventoryId.None)
            yield break;
        var definition = InventoryManager.Instance.GetGlovesDefinition((int)gloves);
        var paint = ItemResources.LoadPbrMaterialAsync(definition);
        yield return paint;
        var shape = ItemResources.LoadLodAsync<SkinnedRenderer>(definition, 0);
        yield return shape;

        var arms = EngineObject.Clone(ResourceLoader.Load<SceneObject>(PlayerAssets.ArmsModel), body.Transform);
        _lent.Add(arms);
        var animator = arms.AddComponent<Animator>();
        animator.Skeleton = Assets.Load<Skeleton>(PlayerAssets.ArmsSkeleton);
        animator.Graph = Assets.Load<AnimatorGraph>(PlayerAssets.BodyMoves);
        animator.Play("Idle_" + weapon, 1);
        foreach (var renderer in arms.GetComponentsInChildren<SkinnedRenderer>())
            renderer.Enabled = false;
        yield return null;
        yield return null;
        animator.Enabled = false;

        var worn = arms.GetComponentsInChildren<SkinnedRenderer>().Last();
        Transform[] bones = [.. worn.Bones];
        for (var i = 0; i < bones.Length; i++)
            if (!bones[i].Name.Contains(Finger))
                bones[i] = _bones[bones[i].Name];
            else if (bones[i].Parent!.Name.EndsWith(Hand, StringComparison.Ordinal))
            {
                bones[i].SetParent(_bones[bones[i].Parent!.Name], keepWorld: false);
                _lent.Add(bones[i].SceneObject);
            }
        worn.Bones = bones;
        (worn.Mesh, worn.Material, worn.Enabled) = (shape.Result!.Mesh, paint.Result, true);
        worn.SceneObject.Layer = body.Layer;
    }
}
