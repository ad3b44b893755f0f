/*
 * Tests the Animator with small graphs and clips that are given to a Client as asset text. Most of
 * them call Door, which builds an object with two parts and an Ear that notes the clip events,
 * then set parameters or play states, advance frames with client.Step and check positions, states
 * or events. The Client has to be created before Door, because Door loads its graph from the
 * client's assets. The expected numbers follow from a frame of 1/60 second and from the wing's
 * resting place at x = 10.
 */
namespace Korvanth.Tests.Engine;

public class AnimatorTests
{
    /// <summary>
    /// The key positions are offsets from where a part rests: Opens takes the wing from 10 to 12
    /// within a second, Swings from 10 to 11 in a loop, and Left and Right hold it at 9 and 11. A
    /// number after a colon is the parameter's first value, so Speed starts at 1 and Wind at 0.
    /// Many expected values below depend on these numbers.
    /// </summary>
    private static readonly (string, string)[] _door =
    [
        (
            "Door",
            """
            <AnimatorGraph>
              <Parameters Float="Wind Speed:1" Int="Way" Bool="Locked" Trigger="open close"/>
              <Layer Name="Main">
                <State Name="Closed"/>
                <State Name="Open" Clip="Opens" SpeedBy="Speed"/>
                <State Name="Swing" Clip="Swings"/>
                <State Name="Lean" By="Wind"><Blend At="0" Clip="Left"/><Blend At="2" Clip="Right"/></State>
                <Go Name="Opens" From="Closed" To="Open" If="open !Locked"/>
                <Go Name="Closes" From="Open" To="Closed" If="close" Take=".2"/>
              </Layer>
            </AnimatorGraph>
            """
        ),
        (
            "Clips",
            """
            <Assets>
              <Clip Path="Opens" Layer="Parts" Length="1">
                <Key At="0" Part="Wing" Move="0 0 0" Ease="Line"/><Key At="1" Part="Wing" Move="2 0 0" Ease="Line"/>
                <Key At="0" Part="Lamp" Active="true"/>
                <Event At=".5" Call="Creak" Text="loud"/><Event At="1" Call="Stop"/>
              </Clip>
              <Clip Path="Swings" Layer="Parts" Length="1" Loop="true">
                <Key At="0" Part="Wing" Move="0 0 0" Ease="Line"/><Key At="1" Part="Wing" Move="1 0 0" Ease="Line"/>
                <Event At="0" Call="Stop"/>
              </Clip>
              <Clip Path="Left" Layer="Parts"><Key At="0" Part="Wing" Move="-1 0 0"/></Clip>
              <Clip Path="Right" Layer="Parts"><Key At="0" Part="Wing" Move="1 0 0"/></Clip>
            </Assets>
            """
        ),
    ];

    /// <summary>
    /// The clip events find these private methods by their names, so Creak and Stop must be spelled
    /// as in the Call attributes. The Text of an event arrives as the argument.
    /// </summary>
    private sealed class Ear : Component
    {
        public readonly List<string> Heard = [];

        private void Creak(string how) => Heard.Add(how);

        private void Stop() => Heard.Add("stop");
    }

    /// <summary>
    /// The names Wing and Lamp must match the Part attributes of the clips. The lamp starts
    /// inactive, so that a test can see the clip switch it on.
    /// </summary>
    private static (Animator Animator, Transform Wing, Ear Ear) Door()
    {
        var door = new SceneObject("Door", typeof(Ear));
        var wing = new SceneObject("Wing").Transform;
        var lamp = new SceneObject("Lamp");
        wing.SetParent(door.Transform, false);
        lamp.Transform.SetParent(door.Transform, false);
        lamp.SetActive(false);
        wing.LocalPosition = new(10, 0, 0);
        var animator = door.AddComponent<Animator>();
        animator.Graph = Assets.Load<AnimatorGraph>("Door");
        return (animator, wing, door.GetComponent<Ear>()!);
    }

    [Fact]
    public void Unknown_names_are_ignored_and_hashes_are_the_same_everywhere()
    {
        using var client = new Client(null, _door);
        var (animator, _, _) = Door();
        animator.SetFloat("Nothing", 1);
        // Wind is a float, so setting it as an int must leave it at 0.
        animator.SetInt("Wind", 3);
        animator.Play("Nowhere");
        animator.SetTrigger(12345);
        client.Step();
        Assert.Equal((0f, 1f), (animator.GetFloat("Wind"), animator.GetFloat("Speed")));
        Assert.True(animator.GetState(0).IsName("Closed") && animator.GetState(0).IsName("Main.Closed"));
        // The hashes are fixed numbers, unlike those of string.GetHashCode, which differ from
        // process to process. The constants exceed int.MaxValue, so unchecked is needed to turn
        // them into the negative ints.
        Assert.Equal(unchecked((int)0x811C9DC5), Animator.Hash(""));
        Assert.Equal(unchecked((int)0xE40C292C), Animator.Hash("a"));
        Assert.Equal(["Wind", "Speed", "Way", "Locked", "open", "close"], animator.Parameters.Select(p => p.Name));
    }

    [Fact]
    public void A_state_starts_at_the_given_time()
    {
        using var client = new Client(null, _door);
        var (animator, wing, ear) = Door();
        // The clip moves by 2 in one second, so 0.25 gives 10 + 0.25 * 2 = 10.5. Opens does not
        // loop: 3 is held at its end and -1 at its start. The first frame after Play shows the
        // given time itself, without advancing.
        foreach (var (time, at) in new[] { (0.25f, 10.5f), (0.75f, 11.5f), (3f, 12f), (-1f, 10f) })
        {
            animator.Play("Open", 0, time);
            client.Step();
            Assert.Equal(at, wing.LocalPosition.X, 4);
        }
        // Starting at 0.75 or 3 jumps over the event at 0.5, and events that are jumped over are
        // not raised.
        Assert.Empty(ear.Heard);
        // Swings loops, so 1.25 wraps to 0.25. Six more frames are 0.1 seconds and move the wing
        // by another 0.1.
        animator.Play("Swing", 0, 1.25f);
        client.Step(1);
        Assert.Equal(10.25f, wing.LocalPosition.X, 4);
        client.Step(6);
        Assert.Equal(10.35f, wing.LocalPosition.X, 4);
        animator.Play("Open", 0, 0.5f);
        // Evaluate applies the pose at once, without a frame of the client.
        animator.Evaluate(0);
        Assert.Equal(11, wing.LocalPosition.X, 4);
    }

    [Fact]
    public void A_trigger_waits_for_its_transition()
    {
        using var client = new Client(null, _door);
        var (animator, _, _) = Door();
        animator.SetBool("Locked", true);
        animator.SetTrigger("open");
        // The trigger stays set during these frames because Locked blocks the transition.
        // Unlocking alone is then enough to open the door.
        client.Step(3);
        Assert.True(animator.GetState(0).IsName("Closed"));
        animator.SetBool("Locked", false);
        client.Step();
        Assert.True(animator.GetState(0).IsName("Open"));

        animator.SetTrigger("close");
        client.Step();
        // Closes takes 0.2 seconds, which is 12 frames. Until then the state that is being left
        // counts as the current one, and 13 more frames are enough to finish.
        Assert.True(animator.InTransition(0) && animator.GetState(0).IsName("Open") && animator.GetNextState(0).IsName("Closed"));
        Assert.Equal(("Closes", Animator.Hash("Closes")), (animator.GetTransition(0).Name, animator.GetTransition(0).NameHash));
        client.Step(13);
        Assert.False(animator.InTransition(0));

        animator.Enabled = false;
        // A trigger that is set while the animator is disabled is lost, whereas the float set
        // beside it is kept. Locked is false here, so a kept trigger would open the door.
        animator.SetTrigger("open");
        animator.SetFloat("Wind", 2);
        animator.Enabled = true;
        client.Step(2);
        Assert.True(animator.GetState(0).IsName("Closed"));
        Assert.Equal(2, animator.GetFloat("Wind"));
    }

    [Fact]
    public void A_disabled_animator_keeps_its_pose_and_an_inactive_one_restarts()
    {
        using var client = new Client(null, _door);
        var (animator, wing, _) = Door();
        animator.Play("Open", 0, 0.5f);
        client.Step();
        animator.Enabled = false;
        client.Step(10);
        Assert.Equal((0.5f, 11f), (animator.GetState(0).Time, wing.LocalPosition.X));
        animator.Enabled = true;
        // KeepState decides what happens when the object is activated again: with it the animator
        // stays in Open, without it it returns to Closed, the first state of the layer. The
        // parameters survive in both cases.
        animator.KeepState = true;
        animator.SceneObject.SetActive(false);
        animator.SceneObject.SetActive(true);
        Assert.True(animator.GetState(0).IsName("Open"));
        animator.KeepState = false;
        animator.SetInt("Way", 4);
        animator.SceneObject.SetActive(false);
        animator.SceneObject.SetActive(true);
        Assert.True(animator.GetState(0).IsName("Closed"));
        Assert.Equal(4, animator.GetInt("Way"));
        // Assigning a graph resets the parameters, even if it is the same graph.
        animator.Graph = animator.Graph;
        Assert.Equal(0, animator.GetInt("Way"));
    }

    [Fact]
    public void A_clip_changes_its_parts_until_it_ends()
    {
        using var client = new Client(null, _door);
        var (animator, wing, _) = Door();
        animator.Play("Open");
        client.Step();
        Assert.True(animator.Transform.Find("Lamp")!.SceneObject.ActiveSelf);
        // The clip lasts 60 frames, so it has ended by now and the wing rests at its last key.
        client.Step(61);
        Assert.Equal(12, wing.LocalPosition.X, 4);
        // An ended clip no longer writes to its parts, so a position set from outside must remain.
        wing.LocalPosition = new(5, 0, 0);
        client.Step(3);
        Assert.Equal(5, wing.LocalPosition.X);

        // Parts are found by name while the state plays. Under another name the wing is left
        // alone, and once it is called Wing again the next frame moves it. The offset still counts
        // from the resting place at 10, not from 5. The clip has run on for a frame or so, hence
        // the rounding to one decimal.
        wing.Name = "Board";
        animator.Play("Open", 0, 0.5f);
        client.Step();
        Assert.Equal(5, wing.LocalPosition.X);
        wing.Name = "Wing";
        client.Step();
        Assert.Equal(11, wing.LocalPosition.X, 1);
    }

    [Fact]
    public void Events_are_raised_once_in_each_loop_and_not_when_they_are_skipped()
    {
        using var client = new Client(null, _door);
        var (animator, _, ear) = Door();
        animator.Play("Open");
        client.Step(100);
        Assert.Equal(["loud", "stop"], ear.Heard);
        ear.Heard.Clear();
        // Starting at 0.7 is past the event at 0.5, so only the one at the end is left.
        animator.Play("Open", 0, 0.7f);
        client.Step(100);
        Assert.Equal(["stop"], ear.Heard);
        ear.Heard.Clear();
        animator.Play("Swing");
        // The 150 frames are 2.5 seconds. The event at 0 is raised at the start and again when the
        // loop begins anew after one and two seconds, which makes three.
        client.Step(150);
        Assert.Equal(3, ear.Heard.Count);
    }

    [Fact]
    public void A_blend_tree_mixes_its_clips_by_a_parameter()
    {
        using var client = new Client(null, _door);
        var (animator, wing, _) = Door();
        animator.Play("Lean");
        // Left lies at 0 and Right at 2, so a wind of 0.5 takes a quarter of Right: 10 - 0.75 +
        // 0.25 = 9.5. A wind of 9 is beyond the last clip and counts as 2.
        foreach (var (wind, at) in new[] { (0f, 9f), (0.5f, 9.5f), (1f, 10f), (2f, 11f), (9f, 11f) })
        {
            animator.SetFloat("Wind", wind);
            animator.Evaluate(0);
            Assert.Equal(at, wing.LocalPosition.X, 4);
        }
    }

    [Fact]
    public void Clips_animate_a_canvas_without_changing_its_layout()
    {
        using var client = new Client(
            null,
            (
                "Screen",
                """
                <AnimatorGraph><Parameters Trigger="open"/><Layer Name="Main">
                  <State Name="Shut"/><State Name="Open" Clip="Popup"/><Go To="Open" If="open"/>
                </Layer></AnimatorGraph>
                """
            ),
            (
                "Clips",
                """
                <Assets><Clip Path="Popup" Layer="Parts" Length="1">
                  <Key At="0" Part="Card" Alpha="0" Move="0 -6" Scale=".5" Ease="Line"/><Key At="1" Part="Card" Alpha="1" Move="0 0" Scale="1" Ease="Line"/>
                </Clip></Assets>
                """
            ),
            (
                "Popup",
                """
                <Object Name="Popup"><Canvas/><VerticalGroup/><Animator Graph="Screen"/>
                  <Object Name="Card" Size="100 50"><Panel/><Object Name="Text" Size="10 10"><Panel/></Object></Object>
                </Object>
                """
            )
        );
        var animator = EngineObject.Clone(Assets.Load<Animator>("Popup")!);
        var card = animator.Transform.Find("Card")!;
        var text = card.Find("Text")!;
        // These are the places that the layout gives before anything is animated. The offsets
        // below are measured from them, and the card must return to exactly this place.
        var (place, below) = (card.Position, text.Position);
        animator.SetTrigger("open");
        client.Step();
        // The description gives the card no CanvasGroup, yet there must be one once the Alpha key
        // has been applied.
        Assert.Equal(0, card.GetComponent<CanvasGroup>()!.Alpha);
        // The key moves by 6 canvas units, while Position is in pixels. The scale of the canvas
        // converts between them. The text moves along as the card's child.
        Assert.Equal(place.Y - 6 * card.Parent!.LocalScale.Y, card.Position.Y, 2);
        Assert.Equal(below.Y - 6 * card.Parent!.LocalScale.Y, text.Position.Y, 2);
        client.Step(70);
        Assert.Equal((1f, 1f, place), (card.GetComponent<CanvasGroup>()!.Alpha, card.LocalScale.X, card.Position));
    }

    [Fact]
    public void Running_animators_allocate_nothing()
    {
        using var client = new Client(null, _door);
        var (animator, _, _) = Door();
        animator.Play("Swing");
        // With this room the list need not grow, which would count as an allocation. The 30 frames
        // before the measurement let the animator do its first-time work.
        animator.SceneObject.GetComponent<Ear>()!.Heard.Capacity = 100;
        client.Step(30);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 25; i++)
            animator.Pose(1 / 60f);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}
