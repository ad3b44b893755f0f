/*
 * Plays the character animations in a stepped client and checks where the bones end up and which
 * states the animator is in. A test opens a client, builds a character with Person, looks up its
 * bones with Bone and lets frames pass through Go or the client's own Step. Poses come from those
 * steps, so positions are read after stepping. Most limits are ranges or small distances, because
 * the exact pose depends on the loaded motion assets.
 */
using Korvanth.Engine.Animation;

namespace Korvanth.Tests.Engine;

/// <summary>The animations of the game's characters, without weapons.</summary>
public class PeopleMotionTests
{
    /// <summary>
    /// The bones are cloned beneath a new object that carries the animator, so moving that object
    /// moves the whole skeleton. The arms variant swaps bones and skeleton but runs the same graph.
    /// </summary>
    private static Animator Person(bool onlyArms = false)
    {
        var person = new SceneObject("Person");
        EngineObject.Clone(Assets.Load<SceneObject>(onlyArms ? "Player/ArmsBones" : "Player/CharacterBones")!, person.Transform);
        var animator = person.AddComponent<Animator>();
        animator.Skeleton = Assets.Load<Skeleton>(onlyArms ? "Motion/Arms" : "Motion/Character");
        animator.Graph = Assets.Load<AnimatorGraph>("Motion/Body");
        return animator;
    }

    /// <summary>
    /// Single makes a missing or doubled bone name fail here instead of giving a wrong measurement
    /// later.
    /// </summary>
    private static Transform Bone(Animator person, string name) =>
        person.SceneObject.GetComponentsInChildren<Transform>().Single(t => t.Name == "BipBase " + name);

    /// <summary>
    /// Moves the person by a sixtieth of the velocity before each step, so the animator sees the
    /// new place in the same frame. The callback runs after the step and therefore reads the
    /// finished pose.
    /// </summary>
    private static void Go(Client client, Animator person, Vector3 velocity, float seconds, Action? each = null)
    {
        for (float t = 0; t < seconds; t += 1 / 60f)
        {
            person.Transform.Position += velocity / 60;
            client.Step();
            each?.Invoke();
        }
    }

    [Fact]
    public void The_feet_of_a_standing_person_do_not_slide()
    {
        using var client = new Client();
        var person = Person();
        Transform[] feet = [Bone(person, "L Foot"), Bone(person, "R Foot")];
        var ball = new Vector3(0, -0.105f, 0.143f);
        var (frames, slips) = (0, 0);
        var last = new Vector3[2];
        Go(client, person, default, 0.5f);
        // The person is not reset between velocities, so the changes of pace and the two stops are
        // measured as well as steady walking.
        foreach (var velocity in new Vector3[] { new(0, 0, 1.7f), new(0, 0, 4.2f), new(3, 0, 0), default, new(-1.5f, 0, -1.5f), default })
            Go(
                client,
                person,
                velocity,
                1.5f,
                () =>
                {
                    for (int i = 0; i < 2; i++)
                    {
                        // The right side is evaluated from left to right, so the old point is read
                        // before the assignment overwrites it.
                        var (before, now) = (last[i], last[i] = feet[i].TransformPoint(ball));
                        // A foot counts as planted only if its ball was within 4 mm of the ground
                        // in both frames, which leaves out lifting and landing.
                        if (now.Y > 0.004f || before.Y > 0.004f)
                            continue;
                        frames++;
                        // Times 60 turns the distance of one frame into a speed: 0.05 per second
                        // is about 0.8 mm per frame.
                        if (Vector2.Distance(new(now.X, now.Z), new(before.X, before.Z)) * 60 > 0.05f)
                            slips++;
                    }
                }
            );
        // Six velocities of 1.5 seconds give about 1080 samples for two feet. The minimum of 200
        // keeps the test from passing when the feet hardly touch the ground.
        Assert.True(frames > 200 && slips < frames * 0.05f, $"{slips} of {frames} frames slip");
    }

    [Fact]
    public void Standing_and_crouching_people_have_a_natural_height()
    {
        using var client = new Client();
        var person = Person();
        var (head, hips) = (Bone(person, "Head"), Bone(person, "Pelvis"));
        Go(client, person, default, 0.5f);
        Assert.InRange(head.Position.Y, 1.48f, 1.62f);
        person.SetFloat("StandType", -1);
        Go(client, person, default, 0.5f);
        Assert.InRange(head.Position.Y, 1.0f, 1.3f);
        Assert.InRange(hips.Position.Y, 0.4f, 0.7f);
        person.SetFloat("StandType", 1);
        person.SetInt("StateNo", 1);
        // One step is enough to begin the transition but not to finish it, so Jump is looked up as
        // the next state, not the current one.
        client.Step();
        Assert.True(person.GetNextState(0).IsName("Jump"));
        person.SetInt("StateNo", 2);
        // A full second lets the transition back finish, so Ground is the current state by the
        // time it is checked.
        Go(client, person, new(0, 0, 4), 1);
        Assert.True(person.GetState(0).IsName("Ground"));
        Assert.InRange(person.GetState(0).Length, 0.4f, 0.8f);
        Assert.InRange(person.GetFloat("IsRU"), 0, 1);
    }

    [Fact]
    public void An_animator_with_the_same_states_and_parameters_has_the_same_pose()
    {
        using var client = new Client();
        var (owner, copy) = (Person(), Person());
        for (int i = 0; i < 90; i++)
        {
            var moved = new Vector3(0, 0, 3) / 60;
            // Both get the same movement because the bones are compared in world space at the end.
            owner.Transform.Position += moved;
            copy.Transform.Position += moved;
            client.Step();
            // State and time are copied on both layers after the step, and evaluating with zero
            // then applies them to the bones without letting time pass.
            foreach (var layer in new[] { 0, 1 })
                copy.Play(owner.GetState(layer).Hash, layer, owner.GetState(layer).Time);
            copy.Evaluate(0);
        }
        foreach (var bone in new[] { "Head", "R Hand" })
            Assert.True(Vector3.Distance(Bone(owner, bone).Position, Bone(copy, bone).Position) < 0.02f, bone);
    }

    [Fact]
    public void A_transition_to_standing_ends_even_during_a_step()
    {
        using var client = new Client();
        var person = Person();
        client.Step(10);
        person.Play("Jump");
        client.Step(10);
        person.CrossFade("Ground", 0.1f);
        Assert.True(person.InTransition(0));
        // 40 frames are two thirds of a second, far longer than the fade of 0.1.
        client.Step(40);
        Assert.False(person.InTransition(0));
    }

    /// <summary>
    /// Sets the hand's goal again in every callback, so a new Goal takes effect with the next
    /// steps. It must sit on the same object as the animator.
    /// </summary>
    private sealed class Reacher : Component
    {
        public Vector3 Goal;

        protected internal override void OnAnimatorIk() => GetComponent<Animator>()!.SetIk(IkLimb.LeftHand, Goal, Quaternion.Identity, 1);
    }

    [Fact]
    public void A_hand_reaches_its_target_if_the_arm_is_long_enough()
    {
        using var client = new Client();
        var person = Person();
        var reacher = person.AddComponent<Reacher>();
        reacher.Goal = new(-0.3f, 1.2f, 0.35f);
        client.Step(2);
        Assert.True(Vector3.Distance(reacher.Goal, Bone(person, "L Hand").Position) < 0.01f);
        reacher.Goal = new(-0.3f, 1.2f, 9);
        client.Step(2);
        // The goal is 9 away, so the hand can only stretch towards it. The range checks that the
        // arm neither grows nor gives up.
        Assert.InRange(Bone(person, "L Hand").Position.Z, 0.3f, 0.8f);
    }

    [Fact]
    public void A_flinch_is_shown_once_and_does_not_change_the_pose_after_it()
    {
        using var client = new Client();
        var person = Person();
        Go(client, person, default, 1);
        var head = Bone(person, "Head");
        var before = head.Position;
        person.Add(Assets.Load<Clip>("Motion/FlinchAhead")!);
        client.Step(3);
        Assert.True(head.Position.Z < before.Z - 0.03f);
        client.Step(40);
        // The head has to return to its place from before the flinch, so nothing of the added clip
        // may remain.
        Assert.True(Vector3.Distance(head.Position, before) < 0.01f);
    }

    [Fact]
    public void First_person_arms_follow_the_eye()
    {
        using var client = new Client();
        var person = Person(onlyArms: true);
        var eye = Bone(person, "Spine2");
        eye.Position = new(0, 1.6f, 0);
        client.Step(2);
        // Compared without tolerance: the animation must leave the position of this bone exactly
        // as it was set.
        Assert.Equal(new(0, 1.6f, 0), eye.Position);
        Assert.InRange(Vector3.Distance(eye.Position, Bone(person, "R Hand").Position), 0.3f, 1);
    }
}
