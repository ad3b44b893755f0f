/*
 * Checks the questions that can be asked of the colliders: rays, lines, overlaps, bounds and
 * shared mesh shapes. Colliders are placed through Yard or built by hand, then queried, often
 * without a step in between, because a change must show in the very next query. Some tests step
 * the client and ask again, so that the answers also hold after the colliders were sorted.
 */
namespace Korvanth.Tests.Engine;

public class QueryTests
{
    [Fact]
    public void A_ray_finds_the_nearest_collider_of_its_layers()
    {
        using var client = new Client();
        var far = Yard.Box(new(0, 0, 10), Vector3.One);
        var near = Yard.Box(new(0, 0, 5), Vector3.One, Physics.Layer("BulletLayer"));
        var trigger = Yard.Box(new(0, 0, 3), Vector3.One);
        trigger.IsTrigger = true;
        Yard.Box(new(0, 0, 1), Vector3.One, Physics.Layer("IgnoreRaycast"));
        var eye = new Vector3(0, 0.5f, -1);
        // The first round is right after the colliders were added, the second one after they were sorted into the search tree.
        for (int round = 0; round < 2; round++)
        {
            // The direction has a length of 7, but the distance is still in world units: from -1
            // to the front of the trigger at 2.5 is 3.5. The box at 1 is nearer, but its layer is
            // left out when no mask is given.
            Assert.True(Physics.RayCast(eye, Vector3.UnitZ * 7, out var hit));
            Assert.Same(trigger, hit.Collider);
            Assert.Equal(3.5f, hit.Distance, 4);
            Assert.Equal(-Vector3.UnitZ, hit.Normal);
            Assert.True(Physics.RayCast(eye, Vector3.UnitZ, out hit, triggers: false) && hit.Collider == near);
            Assert.True(
                Physics.RayCast(eye, Vector3.UnitZ, out hit, mask: Physics.Mask("Default"), triggers: false) && hit.Collider == far
            );
            // Just short of the 3.5 to the nearest collider.
            Assert.False(Physics.RayCast(eye, Vector3.UnitZ, out _, length: 3.4f));
            near.SceneObject.SetActive(false);
            Assert.True(Physics.LineCast(eye, new(0, 0.5f, 20), out hit, triggers: false) && hit.Collider == far);
            near.SceneObject.SetActive(true);
            client.Step(5);
        }
        EngineObject.Destroy(far);
        // No step lies between destroying and asking, so a destroyed collider must vanish from
        // queries at once.
        Assert.False(Physics.RayCast(eye, Vector3.UnitZ, out _, mask: Physics.Mask("Default"), triggers: false));
    }

    [Theory]
    [InlineData("Box")]
    [InlineData("Sphere")]
    [InlineData("Capsule")]
    [InlineData("Mesh")]
    public void A_ray_ignores_the_collider_in_which_it_starts(string kind)
    {
        using var client = new Client();
        var o = new SceneObject("Shape");
        Collider collider = kind switch
        {
            "Sphere" => o.AddComponent<SphereCollider>(),
            "Capsule" => o.AddComponent<CapsuleCollider>(),
            "Mesh" => o.AddComponent<MeshCollider>(),
            _ => o.AddComponent<BoxCollider>(),
        };
        if (collider is MeshCollider mesh)
            mesh.Mesh = Yard.Floor(0.5f);
        var behind = Yard.Put<BoxCollider>("Behind", new(0, -5, 0));
        var top = kind switch
        {
            "Capsule" => 1f,
            "Mesh" => 0,
            _ => 0.5f,
        };
        Assert.True(Physics.RayCast(new(0.1f, 3, 0.1f), -Vector3.UnitY, out var hit));
        Assert.Same(collider, hit.Collider);
        // The ray runs slightly off the centre, where a ball of radius 0.5 is about 2 cm lower
        // than at its top. Hence the tolerance downwards.
        Assert.InRange(hit.Point.Y, top - 0.03f, top + 1e-4f);
        // Starts 0.1 mm below the surface just hit. The ray must also pass the far side of the
        // same collider to reach the box behind.
        Assert.True(Physics.RayCast(new(0.1f, hit.Point.Y - 0.0001f, 0.1f), -Vector3.UnitY, out hit));
        Assert.Same(behind, hit.Collider);
        // A mesh is hit only from the side its faces look to, so a ray from below passes through
        // the floor.
        if (kind == "Mesh")
            Assert.False(Physics.RayCast(new(0.1f, -1, 0.1f), Vector3.UnitY, out _));
    }

    [Fact]
    public void Changed_colliders_are_found_at_once()
    {
        using var client = new Client();
        var body = new SceneObject("Body");
        var head = new SceneObject("Head") { Layer = Physics.Layer("PlayerHitbox") };
        head.Transform.SetParent(body.Transform, false);
        var box = head.AddComponent<SphereCollider>();
        box.Enabled = false;
        var mask = Physics.Mask("PlayerHitbox");
        for (int i = 0; i < 3; i++)
        {
            // Moves only the parent, then the child, so the collider's place has to follow from
            // the whole hierarchy.
            body.Transform.Position = new(i * 10, 0, 0);
            head.Transform.LocalPosition = new(0, i, 0);
            Assert.False(Hits(i * 10, i));
            box.Enabled = true;
            Assert.True(Hits(i * 10, i));
            box.Radius = 0.1f;
            // The ray passes 0.3 beside the centre, so the smaller radius misses and the larger
            // one hits.
            Assert.False(Hits(i * 10 + 0.3f, i));
            box.Radius = 0.5f;
            Assert.True(Hits(i * 10 + 0.3f, i));
            client.Step(4);
            Assert.True(Hits(i * 10, i));
            // The next round starts by expecting a miss, so the collider is switched off again.
            box.Enabled = false;
        }

        bool Hits(float x, float y) => Physics.RayCast(new(x, y, -5), Vector3.UnitZ, out _, mask: mask);
    }

    [Fact]
    public void A_ray_can_test_a_single_collider()
    {
        using var client = new Client();
        Yard.Box(new(0, 0, 2), Vector3.One);
        var behind = Yard.Box(new(0, 0, 4), Vector3.One, turn: new(0, 45, 0));
        Assert.True(behind.RayCast(new(0, 0.5f, 0), Vector3.UnitZ, out var hit));
        // Turned by 45 degrees, the box points an edge at the ray, half a diagonal before its
        // centre: 4 - 0.707 = 3.293. The box in front is not asked.
        Assert.Equal(4 - MathF.Sqrt(0.5f), hit.Distance, 3);
        behind.Enabled = false;
        Assert.False(behind.RayCast(new(0, 0.5f, 0), Vector3.UnitZ, out _));
        // Bounds remain available and up to date while the collider is disabled, although rays no
        // longer hit it.
        Assert.Equal(MathF.Sqrt(2), behind.Bounds.Size.X, 3);
        behind.Transform.Position += Vector3.UnitX;
        Assert.Equal(1, behind.Bounds.Center.X, 3);
    }

    [Fact]
    public void Colliders_are_scaled_with_their_objects()
    {
        using var client = new Client();
        var capsule = Yard.Put<CapsuleCollider>("Capsule", Vector3.Zero);
        (capsule.Axis, capsule.Height, capsule.Radius) = (CapsuleAxis.Z, 4, 0.5f);
        capsule.Transform.LocalScale = new(2, 1, 1);
        // The radius grows with the larger scale across the axis, here 2, and the height with the
        // scale along it, here 1.
        Assert.Equal(new Vector3(2, 2, 4), capsule.Bounds.Size);
        capsule.Height = 1;
        // A height below twice the radius leaves a ball, so the length is 2 and not 1.
        Assert.Equal(new Vector3(2, 2, 2), capsule.Bounds.Size);
        var mesh = Yard.Put<MeshCollider>("Mesh", new(10, 0, 0), turn: new(0, 0, 90));
        mesh.Mesh = Yard.Floor(1);
        mesh.Transform.LocalScale = new(3, 1, 1);
        Assert.True(Physics.RayCast(new(5, 2.9f, 0), Vector3.UnitX, out var hit) == false || hit.Collider == mesh);
        // The floor stands upright and is hit from one side only, so rays are sent from both.
        // Scaled by 3 it reaches up to 3: 2.9 hits and 3.1 misses.
        Assert.True(Physics.RayCast(new(5, 2.9f, 0), Vector3.UnitX, out _) || Physics.RayCast(new(15, 2.9f, 0), -Vector3.UnitX, out _));
        Assert.False(Physics.RayCast(new(5, 3.1f, 0), Vector3.UnitX, out _) || Physics.RayCast(new(15, 3.1f, 0), -Vector3.UnitX, out _));
    }

    /// <summary>Many weapons lie around in a match, and each shape takes time and memory.</summary>
    [Fact]
    public void Colliders_with_the_same_mesh_share_its_shape_until_it_changes()
    {
        using var client = new Client();
        var floor = Yard.Floor(1);
        var shapes = Enumerable.Range(0, 50).Select(i => ShapeAt(new(i * 7, i * 13, i * 29))).ToArray();
        // The turn belongs to the object and not to the shape, so 50 different turns still share
        // one instance.
        Assert.All(shapes, shape => Assert.Same(shapes[0], shape));
        floor.Vertices = [.. floor.Vertices.Select(corner => corner * 2)];
        // The old shape keeps its size when the vertices are replaced, and a new collider gets a
        // shape of twice that size.
        Assert.Equal(shapes[0]!.Bounds.Size * 2, ShapeAt(default)!.Bounds.Size);

        Facets? ShapeAt(Vector3 turn)
        {
            var collider = Yard.Put<MeshCollider>("Weapon", default, turn: turn);
            collider.Mesh = floor;
            // The value is dropped; what counts is that the collider has worked out its bounds
            // before its shape is read.
            _ = collider.Bounds;
            return collider.Facets;
        }
    }

    [Fact]
    public void Balls_and_boxes_find_what_they_touch()
    {
        using var client = new Client();
        Yard.Box(new(0, 0, 5), new(4, 4, 1));
        // The box ends at 2 and the ball reaches 1.9, while from 2.6 it reaches only 2.1. The mask
        // -1 has every bit set and so takes in all layers.
        Assert.Single(Physics.OverlapSphere(new(2.4f, 2, 5), 0.5f, -1));
        Assert.Empty(Physics.OverlapSphere(new(2.6f, 2, 5), 0.5f, -1));
        // The second argument is half the size: from 4.4 the box reaches down to 3.9, below the
        // top at 4.
        Assert.Single(Physics.OverlapBox(new(0, 4.4f, 5), new(0.5f), -1));
        Assert.Empty(Physics.OverlapBox(new(0, 4.6f, 5), new(0.5f), -1));
    }
}
