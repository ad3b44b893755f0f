/*
 * Checks that character models, simplified meshes and held weapons still fit together after the
 * assets are built. The tests that load assets first create a Client and open Recipes, then read
 * the results through Assets. The mesh test needs neither and works on a Solid alone. The weapon
 * test runs the animation graph step by step and measures distances between bones, weapon and
 * magazine in the resulting pose.
 */
using Korvanth.Engine.Animation;
using Korvanth.Engine.Geometry;

namespace Korvanth.Tests.Workshop;

public class PeopleTests
{
    [Fact]
    public void All_detail_levels_of_a_character_fit_the_same_bones()
    {
        using var client = new Client();
        Recipes.Open();
        var model = Assets.Load<SceneObject>("Player/CharacterModel")!.GetComponentInChildren<SkinnedRenderer>()!;
        var arms = Assets.Load<SceneObject>("Player/ArmsModel")!.GetComponentsInChildren<SkinnedRenderer>();
        // Starts at the largest int so that the first level passes; after that each level must
        // have strictly fewer triangle indices than the one before.
        var last = int.MaxValue;
        foreach (var level in Enumerable.Range(1, 3))
        {
            var mesh = Assets.Load<SkinnedRenderer>($"Characters/Raider/Dust/LOD{level}_Dust")!.Mesh!;
            // A skinned mesh needs one bind pose for each bone of the renderer that shows it, or
            // its vertices would follow the wrong bones.
            Assert.Equal(model.Bones.Length, mesh.BindPoses.Length);
            Assert.True(mesh.Triangles.Length < last);
            last = mesh.Triangles.Length;
        }
        foreach (var (renderer, part) in arms.Zip(["A", "G"]))
            Assert.Equal(
                renderer.Bones.Length,
                Assets.Load<SkinnedRenderer>($"Arms/Guard/Guard/LOD3_Guard_{part}")!.Mesh!.BindPoses.Length
            );
        Assert.NotNull(Assets.Load<Material>("Arms/Guard/Guard_BumpedSpecular"));
    }

    [Fact]
    public void A_simplified_mesh_keeps_its_shape_and_has_no_holes()
    {
        var solid = new Solid();
        new Clay().Egg(default, Vector3.One).Into(solid, 0.05f);
        Simplifier.Reduce(solid, 600);

        Assert.InRange(solid.TriangleMaterials.Count, 500, 600);
        var edges = new Dictionary<(Vector3, Vector3), int>();
        for (var i = 0; i < solid.Indices.Count; i++)
        {
            // Walks the three sides of each triangle in order: corners 3, 4 and 5 give 3→4, 4→5
            // and 5→3.
            var (a, b) = (At(i), At(i % 3 == 2 ? i - 2 : i + 1));
            edges[(a, b)] = edges.GetValueOrDefault((a, b)) + 1;
            // The midpoint of a side lies below the unit sphere, and further below the longer the
            // side is. A side of 0.49 has its midpoint at about 0.97, so this also limits the
            // length of sides.
            Assert.InRange(((a + b) / 2).Length(), 0.97f, 1.01f);
        }
        // In a closed surface each side is used once in each direction. A hole leaves the reverse
        // count at 0, and a doubled or flipped triangle raises it to 2. Keys are positions, so
        // vertices that differ only in other values count as one.
        Assert.All(edges, edge => Assert.Equal(1, edges.GetValueOrDefault((edge.Key.Item2, edge.Key.Item1))));

        Vector3 At(int corner) => solid.Vertices[solid.Indices[corner]].Position;
    }

    [Fact]
    public void The_hands_hold_the_weapon_and_its_magazine()
    {
        using var client = new Client();
        Recipes.Open();
        var person = EngineObject.Clone(Assets.Load<SceneObject>("Player/CharacterModel")!);
        // Collected before the weapon is attached, so Single searches only the person's own
        // transforms.
        var bones = person.GetComponentsInChildren<Transform>();
        Transform right = bones.Single(b => b.Name == "BipBase R Hand"),
            left = bones.Single(b => b.Name == "BipBase L Hand");
        var animator = person.AddComponent<Animator>();
        animator.Skeleton = Assets.Load<Skeleton>("Motion/Character");
        animator.Graph = Assets.Load<AnimatorGraph>("Motion/Body");
        var weapon = EngineObject.Clone(Assets.Load<SceneObject>("Weapons/M4/M4_Model")!, right);
        weapon.AddComponent<Animator>().Graph = Assets.Load<AnimatorGraph>("Motion/Weapon");
        var magazine = weapon.Transform.Find("LOD0/Magazine1")!;

        animator.SetInt("WeaponNO", 46);
        animator.SetTrigger("TakeWeapon");
        // Gives the graph time to finish taking the weapon and settle in the idle state before
        // anything is measured.
        client.Step(60);
        Assert.True(animator.GetState(1).IsName("Idle_M4"));
        var grip = Assets.Load<Hold>("Weapons/M4/M4_Hold")!.Right[0];
        Assert.InRange(Vector3.Distance(weapon.Transform.TransformPoint(grip), right.Position), 0.05f, 0.12f);
        // While idle the magazine rests at its own origin; the reload below must move it away from
        // there and into the left hand.
        Assert.InRange(magazine.LocalPosition.Length(), 0, 1e-5f);

        animator.Play("Reload_M4", 1, 0.35f);
        // The new state only moves the bones during a step, so positions read directly after Play
        // would still be those of the idle pose.
        client.Step();
        Assert.True(magazine.LocalPosition.Length() > 0.2f);
        Assert.True(Vector3.Distance(magazine.TransformPoint(new(0, -0.13f, 0.09f)), left.Position) < 0.15f);
    }
}
