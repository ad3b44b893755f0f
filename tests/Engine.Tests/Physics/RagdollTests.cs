/*
 * Throws a jointed figure of capsules at a box and checks that it settles without coming apart.
 * Build turns the table _man, in which parents precede their children, into bones with a collider,
 * a body and, except for the root, a joint to the parent. The test pushes the bodies, tracks joint
 * drift in each step and finally compares positions, speeds and angles with its limits.
 */
namespace Korvanth.Tests.Engine;

public class RagdollTests
{
    /// <summary>
    /// Parent is null for the root. Twist holds the lower limit in X and the upper one in Y; its Z
    /// isn't read.
    /// </summary>
    private sealed record Limb(string Name, string? Parent, Vector3 From, Vector3 To, float Radius, float Mass, Vector3 Twist, float Swing);

    // The joints of a standing man and the ends of his limbs, in metres.
    private static readonly Limb[] _man =
    [
        new("Hip", null, new(0, 0.96f, 0), new(0, 1.04f, 0), 0.13f, 14, default, 0),
        new("Spine1", "Hip", new(0, 1.08f, 0), new(0, 1.2f, 0), 0.13f, 12, new(-10, 10, 0), 25),
        new("Spine2", "Spine1", new(0, 1.24f, 0), new(0, 1.42f, 0), 0.14f, 16, new(-10, 10, 0), 25),
        new("Head", "Spine2", new(0, 1.56f, 0), new(0, 1.72f, 0), 0.1f, 6, new(-40, 40, 0), 35),
        .. Side("Left", -1),
        .. Side("Right", 1),
    ];

    /// <summary>
    /// The sign x mirrors one set of measures: with -1 the upper arm starts at x = -0.2, with 1 at
    /// 0.2.
    /// </summary>
    private static IEnumerable<Limb> Side(string side, float x) =>
        [
            new(side + "Upperarm", "Spine2", new(x * 0.2f, 1.45f, 0), new(x * 0.32f, 1.2f, 0), 0.05f, 2.6f, new(-40, 40, 0), 80),
            new(
                side + "Forearm",
                side + "Upperarm",
                new(x * 0.32f, 1.2f, 0),
                new(x * 0.4f, 0.97f, 0.05f),
                0.045f,
                1.8f,
                new(-30, 30, 0),
                60
            ),
            new(
                side + "Hand",
                side + "Forearm",
                new(x * 0.4f, 0.97f, 0.05f),
                new(x * 0.42f, 0.85f, 0.06f),
                0.04f,
                0.6f,
                new(-10, 10, 0),
                30
            ),
            new(side + "Thigh", "Hip", new(x * 0.1f, 0.92f, 0), new(x * 0.11f, 0.5f, 0), 0.08f, 8, new(-20, 20, 0), 50),
            new(side + "Calf", side + "Thigh", new(x * 0.11f, 0.5f, 0), new(x * 0.11f, 0.12f, 0), 0.06f, 4, new(-5, 5, 0), 60),
            new(side + "Foot", side + "Calf", new(x * 0.11f, 0.1f, 0), new(x * 0.12f, 0.05f, 0.14f), 0.045f, 1, new(-5, 5, 0), 25),
        ];

    private static Dictionary<string, Transform> Build(Vector3 at)
    {
        var bones = new Dictionary<string, Transform>();
        foreach (var limb in _man)
        {
            var bone = bones[limb.Name] = new SceneObject(limb.Name) { Layer = Physics.Layer("Character") }.Transform;
            bone.Position = at + limb.From;
            if (limb.Parent != null)
                bone.SetParent(bones[limb.Parent], true);
            var way = limb.To - limb.From;
            // Points the bone's Z axis along the limb, so the capsule and the joint's main axis
            // use Z too.
            bone.Rotation = Maths.LookRotation(way, Vector3.UnitX);
            var shape = bone.AddComponent<CapsuleCollider>();
            (shape.Axis, shape.Radius, shape.Height) = (CapsuleAxis.Z, limb.Radius, way.Length() + limb.Radius);
            // The bone sits at the limb's start, so the capsule is moved half the limb's length
            // along Z: a thigh about 0.42 long gets the height 0.5 and the centre 0.21.
            shape.Center = new(0, 0, way.Length() / 2);
            bone.AddComponent<Body>().Mass = limb.Mass;
            if (limb.Parent == null)
                continue;
            var joint = bone.AddComponent<LimbJoint>();
            (joint.Axis, joint.SwingAxis) = (Vector3.UnitZ, Vector3.UnitX);
            (joint.LowTwist, joint.HighTwist, joint.Swing1, joint.Swing2) = (limb.Twist.X, limb.Twist.Y, limb.Swing, limb.Swing);
            joint.ConnectedBody = bones[limb.Parent].GetComponent<Body>();
        }
        return bones;
    }

    [Fact]
    public void A_ragdoll_comes_to_rest_with_all_joints_intact()
    {
        using var client = new Client();
        Yard.Ground();
        Yard.Box(new(0, 0, 2), new(3, 0.6f, 1));
        var man = Build(new(0, 0.02f, 0));
        foreach (var bone in man.Values)
            bone.GetComponent<Body>()!.Velocity = new(0, 0, 3);
        man["Head"].GetComponent<Body>()!.AddForce(new(5, 10, 35), ForceKind.Impulse);
        // A local position is measured from the parent, so it stays the same however the figure
        // tumbles, as long as the joint holds. The hip has no parent and travels, so it's left
        // out.
        var gaps = man.Where(m => m.Key != "Hip").ToDictionary(m => m.Key, m => m.Value.LocalPosition);
        var worst = 0f;
        for (int i = 0; i < 300; i++)
        {
            client.Step(seconds: Time.Step);
            // Keeps the largest drift of the whole run, so a joint that opens briefly counts too.
            foreach (var (name, rest) in gaps)
                worst = MathF.Max(worst, Vector3.Distance(man[name].LocalPosition, rest));
        }
        Assert.InRange(worst, 0, 0.03f);
        Assert.All(man.Values, bone => Assert.InRange(bone.Position.Y, 0, 1.2f));
        Assert.All(man.Values, bone => Assert.InRange(bone.GetComponent<Body>()!.Velocity.Length(), 0, 0.1f));
        foreach (var limb in _man.Where(l => l.Parent != null))
        {
            // The limb's Z axis is compared as its parent sees it, at the start and now. Twist
            // about Z doesn't change it, so this checks swing only, with 6 to spare: a thigh
            // limited to 50 may reach 56.
            var before = Maths.LookRotation(limb.To - limb.From, Vector3.UnitX);
            var parent = _man.First(l => l.Name == limb.Parent);
            var rest = Vector3.Transform(
                Vector3.UnitZ,
                Quaternion.Conjugate(Maths.LookRotation(parent.To - parent.From, Vector3.UnitX)) * before
            );
            var now = Vector3.Transform(Vector3.UnitZ, man[limb.Name].LocalRotation);
            Assert.InRange(Maths.Angle(rest, now), 0, limb.Swing + 6);
        }
    }
}
