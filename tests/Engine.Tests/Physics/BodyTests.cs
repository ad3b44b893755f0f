/*
 * Checks the simulation of bodies: forces, sleep, joints, collisions, triggers and layers. A test
 * opens a client, places colliders through Yard or Crate and advances with Steps, whose frames
 * last one physics step of 0.02 seconds, so 50 steps are one second. Results are then read from
 * transforms and velocities, or from an Ear, which records the events its object receives. Changes
 * made between two calls of Steps show their effect in the steps that follow.
 */
namespace Korvanth.Tests.Engine;

public class BodyTests
{
    /// <summary>
    /// The crate has an edge length of 1 and its position is its centre, so one at rest on the
    /// ground has a height of about 0.5.
    /// </summary>
    private static Body Crate(Vector3 at, float mass = 1, int layer = 0)
    {
        var body = Yard.Put<BoxCollider>("Crate", at, layer).AddComponent<Body>();
        body.Mass = mass;
        return body;
    }

    /// <summary>
    /// Passing Time.Step as the frame length gives one physics step per frame, which lets the tests
    /// count steps exactly.
    /// </summary>
    private static void Steps(Client client, int count) => client.Step(count, Time.Step);

    [Fact]
    public void Bodies_react_to_forces_velocities_and_new_positions()
    {
        using var client = new Client();
        var body = Crate(new(0, 100, 0), 2);
        body.UseGravity = false;
        body.AddForce(new(10, 0, 0));
        Steps(client, 1);
        // A plain force acts for a single step: 10 * 0.02 / 2 = 0.1.
        Assert.Equal(10 * Time.Step / 2, body.Velocity.X, 4);
        body.AddForce(new(1, 0, 0), ForceKind.Impulse);
        body.AddForce(new(0, 1, 0), ForceKind.VelocityChange);
        Steps(client, 50);
        // The impulse is divided by the mass and adds 1 / 2 to the 0.1 from before. The velocity
        // change ignores the mass, so the body rises by 1 in the 50 steps.
        Assert.Equal(0.6f, body.Velocity.X, 3);
        Assert.Equal(101, body.Transform.Position.Y, 1);
        body.IsKinematic = true;
        body.Velocity = new(0, 3, 0);
        Steps(client, 10);
        var place = body.Transform.Position;
        // A kinematic body does not move by its velocity, so it is still at 101.
        Assert.Equal(101, place.Y, 1);
        body.IsKinematic = false;
        Steps(client, 10);
        // The velocity set while the body was kinematic was kept and acts from now on: 3 * 10 *
        // 0.02 = 0.6.
        Assert.Equal(place.Y + 0.6f, body.Transform.Position.Y, 2);
    }

    [Theory]
    [InlineData(float.NaN, 0)]
    [InlineData(0, float.PositiveInfinity)]
    [InlineData(1e30f, 1e30f)]
    public void A_body_with_an_invalid_position_does_not_affect_the_others(float place, float speed)
    {
        using var client = new Client();
        Yard.Ground();
        var (lost, other) = (Crate(new(place, 3, 0)), Crate(new(4, 5, 0)));
        lost.Velocity = new(speed, 0, 0);
        Steps(client, 200);
        // The other crate must fall from 5 and come to rest as if the lost one did not exist.
        Assert.InRange(other.Transform.Position.Y, 0.45f, 0.55f);

        // Switching the object off, placing it and switching it on again must bring it back into
        // the simulation without its invalid state. Otherwise it would not land on the ground.
        lost.SceneObject.SetActive(false);
        lost.Transform.Position = new(0, 5, 0);
        lost.SceneObject.SetActive(true);
        Steps(client, 200);
        Assert.InRange(lost.Transform.Position.Y, 0.45f, 0.55f);
    }

    [Fact]
    public void A_sleeping_body_wakes_up_at_the_smallest_movement()
    {
        using var client = new Client();
        Yard.Ground();
        var body = Crate(new(0, 0.6f, 0));
        // Four seconds let the crate settle and fall asleep.
        Steps(client, 200);
        Assert.InRange(body.Transform.Position.Y, 0.48f, 0.502f);
        body.Transform.Position = new(0, 5, 0);
        Steps(client, 10);
        // A body that slept on would stay at 5. In 0.2 seconds it falls by about 0.2.
        Assert.InRange(body.Transform.Position.Y, 4.5f, 4.95f);
        Steps(client, 200);
        body.SceneObject.SetActive(false);
        body.Transform.Position = new(3, 2, 0);
        Steps(client, 10);
        // An inactive body is not simulated, so it stays exactly where it was put.
        Assert.Equal(new Vector3(3, 2, 0), body.Transform.Position);
        body.SceneObject.SetActive(true);
        Steps(client, 100);
        Assert.Equal(3, body.Transform.Position.X, 1);
        Assert.InRange(body.Transform.Position.Y, 0.48f, 0.502f);
    }

    [Fact]
    public void A_child_body_moves_independently_of_its_parent()
    {
        using var client = new Client();
        var parent = Crate(new(0, 50, 0));
        var child = Crate(new(0, 52, 0));
        // The child keeps its place in the world when it gets its parent.
        child.Transform.SetParent(parent.Transform, true);
        parent.Velocity = new(5, 0, 0);
        child.UseGravity = false;
        Steps(client, 50);
        // The parent flies sideways and falls, but the simulation does not drag the child along,
        // although it is attached in the hierarchy.
        Assert.Equal(0, child.Transform.Position.X, 3);
        Assert.Equal(52, child.Transform.Position.Y, 3);
        Assert.Equal(5, parent.Transform.Position.X, 1);
        // When code moves a parent, its children move too.
        parent.Transform.Position += new Vector3(0, 0, 7);
        Steps(client, 1);
        Assert.Equal(7, child.Transform.Position.Z, 2);
    }

    [Fact]
    public void A_joint_keeps_its_limits_and_ends_with_its_other_body()
    {
        using var client = new Client();
        // Shoulder and arm share their position, which is where the joint holds them together. The
        // capsule's centre is shifted by half its height, so it reaches from there along X.
        var shoulder = Crate(new(0, 10, 0));
        shoulder.IsKinematic = true;
        var arm = Yard.Put<CapsuleCollider>("Arm", new(0, 10, 0));
        (arm.Axis, arm.Height, arm.Radius, arm.Center) = (CapsuleAxis.X, 1, 0.1f, new(0.5f, 0, 0));
        var joint = arm.AddComponent<LimbJoint>();
        (joint.Swing1, joint.Swing2) = (30, 30);
        joint.ConnectedBody = shoulder;
        Steps(client, 200);
        Assert.InRange(Vector3.Distance(arm.Transform.Position, new(0, 10, 0)), 0, 0.01f);
        // Gravity swings the arm down until the limit of 30 degrees stops it. The range allows for
        // a little give.
        Assert.InRange(Maths.Angle(arm.Transform.Right, Vector3.UnitX), 28, 33);
        // The angle has no sign, so this makes sure that the arm hangs down and not up.
        Assert.True(arm.Transform.Right.Y < 0);
        EngineObject.Destroy(shoulder);
        Steps(client, 50);
        // The variable still refers to the object; the comparison with null is true because the
        // joint has been destroyed along with its body.
        Assert.True(joint == null);
        Assert.True(arm.Transform.Position.Y < 9);
    }

    [Fact]
    public void A_joint_breaks_under_too_much_load()
    {
        using var client = new Client();
        var hook = Crate(new(0, 10, 0));
        hook.IsKinematic = true;
        var weight = Crate(new(0, 8, 0), 20);
        var joint = weight.AddComponent<LimbJoint>();
        joint.BreakForce = 1000;
        joint.ConnectedBody = hook;
        Steps(client, 50);
        // Holding a mass of 20 takes a force of about 200, well below the limit, so the weight
        // stays 2 below the hook.
        Assert.InRange(weight.Transform.Position.Y, 7.9f, 8.1f);
        // The impulse gives the weight a speed of 200 / 20 = 10. Stopping that within one step
        // would take a force of 10000, ten times what the joint bears.
        weight.AddForce(new(0, -200, 0), ForceKind.Impulse);
        Steps(client, 50);
        Assert.True(joint == null && weight.Transform.Position.Y < 6);
    }

    [Fact]
    public void A_moving_kinematic_body_pushes_others()
    {
        using var client = new Client();
        Yard.Ground();
        var crate = Crate(new(1.2f, 0.5f, 0));
        var ram = Crate(new(0, 0.5f, 0));
        ram.IsKinematic = true;
        Steps(client, 2);
        for (int i = 1; i <= 50; i++)
        {
            // The target moves by 0.02 per step, a speed of 1. It is set anew before each step, so
            // the ram sweeps along and pushes what it meets instead of jumping.
            ram.MovePosition(new(i * 0.02f, 0.5f, 0));
            Steps(client, 1);
        }
        Assert.Equal(1, ram.Transform.Position.X, 3);
        // The ram ends at 1 and both crates are 1 wide, so the pushed one must be at about 2 or
        // have slid a little further.
        Assert.InRange(crate.Transform.Position.X, 1.95f, 2.6f);
    }

    [Fact]
    public void A_thrown_grenade_bounces_off_a_thin_wall_and_comes_to_rest()
    {
        using var client = new Client();
        Yard.Ground(100);
        Yard.Box(new(0, 0, 6), new(8, 4, 0.1f));
        var grenade = Yard.Put<SphereCollider>("Grenade", new(0, 1.5f, 0), Physics.Layer("Grenade"));
        grenade.Radius = 0.06f;
        grenade.Surface = new Surface { Friction = 0.8f, Bounce = 0.4f };
        var body = grenade.AddComponent<Body>();
        (body.Mass, body.Continuous, body.AngularDrag) = (0.5f, true, 2);
        // At 40 the grenade covers 0.8 in a step, eight times the thickness of the wall, so
        // checking only the end of each step could miss it. That is what Continuous is for.
        body.Velocity = new(0, 2, 40);
        Steps(client, 15);
        // Without the wall it would still fly forwards after 0.3 seconds. A negative speed proves
        // the bounce.
        Assert.True(body.Velocity.Z < -5, $"flies on with {body.Velocity}");
        Steps(client, 500);
        Assert.InRange(grenade.Transform.Position.Z, -35, -25);
        // At rest, the centre is one radius of 0.06 above the ground.
        Assert.InRange(grenade.Transform.Position.Y, 0.05f, 0.07f);
        Assert.InRange(body.Velocity.Length(), 0, 0.3f);
    }

    /// <summary>Players use this to find out whether they can stand up.</summary>
    [Fact]
    public void A_trigger_reports_contacts_in_every_step()
    {
        using var client = new Client();
        Yard.Box(new(0, 1.5f, 0), new(4, 0.2f, 4));
        // The capsule reaches from 0.05 to 1.89 and so into the ceiling, which begins at 1.5.
        var head = Yard.Put<CapsuleCollider>("Head", default, Physics.Layer("CharacterControllerTrigger"));
        (head.Height, head.Radius, head.Center, head.IsTrigger) = (1.84f, 0.17f, new(0, 0.97f, 0), true);
        var body = head.AddComponent<Body>();
        (body.Mass, body.UseGravity, body.IsKinematic) = (0, false, true);
        var ear = head.AddComponent<Ear>();
        Steps(client, 5);
        // One report per step, including the first. After the move out of reach the count must
        // stand still.
        Assert.Equal(5, ear.Stays);
        head.Transform.Position = new(9, 0, 0);
        Steps(client, 5);
        Assert.Equal(5, ear.Stays);
    }

    /// <summary>
    /// Writes events down in the order in which they arrive. Stays are only counted, because they
    /// repeat with every step and would flood the list.
    /// </summary>
    private sealed class Ear : Component
    {
        public readonly List<string> Heard = [];
        public Contact? First;
        public int Stays;

        protected internal override void OnTriggerStay(Collider other) => Stays++;

        protected internal override void OnContactBegin(Contact contact)
        {
            // Keeps the contact of the first impact; later ones no longer have the speed of the
            // fall.
            First ??= contact;
            Heard.Add("touch");
        }

        protected internal override void OnContactEnd(Contact contact) => Heard.Add("part");

        protected internal override void OnTriggerEnter(Collider other) => Heard.Add("enter " + other.Name);

        protected internal override void OnTriggerLeave(Collider other) => Heard.Add("leave " + other.Name);
    }

    [Fact]
    public void Both_bodies_are_notified_of_a_collision()
    {
        using var client = new Client();
        var ground = Yard.Ground().AddComponent<Ear>();
        var body = Crate(new(0, 2, 0));
        var ear = body.AddComponent<Ear>();
        // A disabled component must still receive contact events.
        ear.Enabled = false;
        Steps(client, 60);
        Assert.Equal("touch", ear.Heard[0]);
        Assert.Equal("touch", ground.Heard[0]);
        var contact = ear.First!;
        Assert.Same(ground.SceneObject, contact.Other.SceneObject);
        // The crate falls 1.5 before it touches. The value is positive although the crate moves
        // down, because it is the velocity of the other side as seen from the receiver. Zero
        // decimals allow for the length of a step.
        Assert.Equal(5.3f, contact.RelativeVelocity.Y, 0);
        Assert.True(contact.RelativeVelocity.Y > 0);
        Assert.All(contact.Points, p => Assert.Equal(1, p.Normal.Y, 2));
        Assert.All(contact.Points, p => Assert.Equal(0, p.Point.Y, 1));
        // Normals point towards the receiver, so the ground sees the opposite direction from the
        // crate.
        Assert.All(ground.First!.Points, p => Assert.Equal(-1, p.Normal.Y, 2));
        body.Transform.Position = new(0, 9, 0);
        Steps(client, 2);
        Assert.Equal("part", ear.Heard[^1]);
    }

    [Fact]
    public void Triggers_report_bodies_that_enter_and_leave()
    {
        using var client = new Client();
        var zone = Yard.Box(Vector3.Zero, new(4, 2, 4));
        zone.IsTrigger = true;
        var ear = zone.AddComponent<Ear>();
        Yard.Put<SphereCollider>("Plain", new(0, 1, 0)); // without a body, there are no events
        var visitor = Yard.Put<SphereCollider>("Visitor", new(9, 1, 0));
        visitor.AddComponent<Body>().IsKinematic = true;
        var other = Yard.Put<SphereCollider>("Trigger", new(1, 1, 0));
        other.IsTrigger = true;
        other.AddComponent<Body>().IsKinematic = true;
        Steps(client, 2);
        // The zone ends at 2 and the ball has a radius of 0.5, so it reaches in by 0.1 although
        // its centre is outside.
        visitor.Transform.Position = new(2.4f, 1, 0);
        Steps(client, 2);
        visitor.SceneObject.SetActive(false);
        Steps(client, 2);
        visitor.SceneObject.SetActive(true);
        Steps(client, 2);
        EngineObject.Destroy(visitor.SceneObject);
        Steps(client, 2);
        // The order matters. Deactivating and destroying count as leaving, activating inside the
        // zone counts as entering, and a trigger with a body is reported to another trigger.
        Assert.Equal("enter Trigger, enter Visitor, leave Visitor, enter Visitor, leave Visitor", string.Join(", ", ear.Heard));
    }

    [Fact]
    public void Only_layers_that_are_paired_collide()
    {
        using var client = new Client();
        Yard.Ground();
        var weapon = Crate(new(0, 1, 0), layer: Physics.Layer("Weapon"));
        var above = Crate(new(0, 2.5f, 0), layer: Physics.Layer("Weapon"));
        var ghost = Crate(new(5, 1, 0), layer: Physics.Layer("Fps"));
        Steps(client, 150);
        Assert.InRange(weapon.Transform.Position.Y, 0.48f, 0.51f);
        // Weapons do not collide with each other, so the upper one falls through the lower one and
        // lies at the same height.
        Assert.InRange(above.Transform.Position.Y, 0.48f, 0.51f);
        Assert.True(ghost.Transform.Position.Y < -5);
    }
}
