/*
 * Checks that animator states reach another player's copy. A MecanimSynchronizer watches an
 * Animator through Tick and Capture turns what it saw into a message; Send passes that through
 * bytes, and Apply drives the animator of a second synchronizer. The interpolation tests compare
 * two snapshots and ask for the state between them. Make loads its config from the assets that
 * Open registers, so a client must be open before it is called.
 */
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class AnimatorSyncTests
{
    /// <summary>
    /// The order of the layers gives their index: Legs is 0 and Hands is 1. The tests address them
    /// by these numbers.
    /// </summary>
    private const string Graph = """
        <AnimatorGraph Moves="Parts">
          <Parameters Float="RotAngle Speed Own" Int="Number" Trigger="Shoot Wave"/>
          <Layer Name="Legs"><State Name="Stand"/></Layer>
          <Layer Name="Hands">
            <State Name="Idle"/><State Name="Shot" Clip="Test/Shot"/><State Name="Waving" Clip="Test/Shot"/>
            <Go Name="Shoots" From="Idle" To="Shot" If="Shoot" Take=".2"/>
            <Go Name="Waves" From="Shot" To="Waving" If="Wave" Take=".2"/>
          </Layer>
        </AnimatorGraph>
        """;
    /// <summary>
    /// Each entry changes something a test looks for: the duration .1 replaces the graph's .2 in
    /// the message, Own stays local, Waving is shown as Idle by the receiver, and the time of Stand
    /// is not copied.
    /// </summary>
    private const string Config = """
        <PlayerMecanimConfig AnimatorController="Test/Graph" CharacterAvatar="Test/Bones" ArmsAvatar="Test/Bones" FlinchAhead="Test/Shot" FlinchSide="Test/Shot" nonSyncParatetres="Own">
          <transitionList><Item name="Shoots" duration=".1" offset=".25"/></transitionList>
          <StateRemaper><Item SourceStateName="Waving" TargetStateName="Idle"/></StateRemaper>
          <ExcludedStates><Item Name="Stand"/></ExcludedStates>
        </PlayerMecanimConfig>
        """;

    private static Client Open() =>
        new(
            null,
            ("Test/Graph", Graph),
            ("Test/Config", Config),
            ("Test/Bones", "<Skeleton/>"),
            (
                "Test/Shot",
                """<Clip Length="2" Layer="Parts"><Key At="0" Part="A" Move="0 0 0"/><Key At="2" Part="A" Move="1 0 0"/></Clip>"""
            )
        );

    private static (Animator, MecanimSynchronizer) Make()
    {
        var config = Assets.Load<PlayerMecanimConfig>("Test/Config")!;
        var animator = new SceneObject("Somebody").AddComponent<Animator>();
        animator.Graph = config.AnimatorController;
        var sync = new MecanimSynchronizer();
        sync.Init(config);
        sync.Bind(animator);
        return (animator, sync);
    }

    /// <summary>
    /// Goes through the serialized bytes, so a field that is not written or not read shows up as a
    /// difference in the receiver.
    /// </summary>
    private static MecanimStateMessage Send(MecanimStateMessage message)
    {
        var sent = new MecanimStateMessage();
        sent.Deserialize(new NetReader(message.ToBytes()));
        return sent;
    }

    [Fact]
    public void Remote_animators_fade_into_a_state_and_then_follow_its_time()
    {
        using var client = Open();
        var (owner, sync) = Make();
        var (copy, other) = Make();
        owner.SetFloat("RotAngle", 90);
        owner.SetFloat("Own", 1);
        // This tick records the state before the trigger. The change is then first noticed by the
        // tick at 1.1, which becomes the EnterTime.
        sync.Tick(1);
        owner.SetTrigger("Shoot");
        // The animator has to be stepped for the trigger to start the transition. Otherwise the
        // next tick would still see Idle.
        client.Step();
        sync.Tick(1.1f);
        var told = Send(sync.Capture());
        Assert.True(told.Layers![1].InTransition);
        Assert.Equal((0.1f, 0.25f, 1.1f), (told.Layers[1].TransitionDuration, told.Layers[1].TransitionOffset, told.Layers[1].EnterTime));

        other.Apply(told, visible: true);
        // RotAngle arrives, while Own keeps its default of 0 because the config excludes it.
        Assert.Equal((90, 0), (copy.GetFloat("RotAngle"), copy.GetFloat("Own")));
        Assert.True(copy.InTransition(1));
        Assert.True(copy.GetNextState(1).IsName("Shot"));

        // Sixty steps let the fade finish, so the second message describes a plain state. Applying
        // it has to bring the copy to the owner's time.
        client.Step(60);
        sync.Tick(1.9f);
        told = Send(sync.Capture());
        Assert.False(told.Layers![1].InTransition);
        other.Apply(told, visible: true);
        Assert.Equal(owner.GetState(1).Time, copy.GetState(1).Time, 0.006f);
    }

    [Fact]
    public void Remote_players_can_use_other_states_and_hidden_ones_only_store_them()
    {
        using var client = Open();
        var (copy, sync) = Make();
        var hands = new LayerStateMessage
        {
            Layer = 1,
            StateHash = Animator.Hash("Shot"),
            NormalizedTime = 0.5f,
        };
        var told = new MecanimStateMessage
        {
            Floats = [],
            Layers = [new() { StateHash = Animator.Hash("Stand"), NormalizedTime = 0.5f }, hands],
        };
        // A hidden player's animator stays in Idle, but the layer can still be read back from the
        // synchronizer.
        sync.Apply(told, visible: false);
        Assert.True(copy.GetState(1).IsName("Idle"));
        Assert.True(sync.GetReceivedLayer(1)!.FromSnapshot);
        sync.Apply(told, visible: true);
        // The message said 0.5 for Stand. It is an excluded state, so the copy keeps its own time,
        // still 0 as nothing was stepped.
        Assert.Equal(0, copy.GetState(0).Time);
        Assert.True(copy.GetState(1).IsName("Shot"));
        // The message holds this same object, so the change also shows in the second Apply.
        hands.StateHash = Animator.Hash("Waving");
        sync.Apply(told, visible: true);
        Assert.True(copy.GetState(1).IsName("Idle"));
    }

    /// <summary>
    /// The snapshots are at 10 and 10.1, and state 2 begins at 10.05. Factor 0.25 means 10.025,
    /// still state 1: 0.2 + 0.025 = 0.225. Factor 0.75 means 10.075, already state 2, counted back
    /// from the later snapshot: 0.1 - 0.025 = 0.075.
    /// </summary>
    [Theory]
    [InlineData(0.25f, 1, 0.225f)]
    [InlineData(0.75f, 2, 0.075f)]
    public void Between_two_snapshots_a_state_changes_at_the_right_time(float factor, int state, float time)
    {
        var from = Hands(
            10,
            new()
            {
                StateHash = 1,
                NormalizedTime = 0.2f,
                TimeRate = 1,
            }
        );
        var to = Hands(
            10.1f,
            new()
            {
                StateHash = 2,
                NormalizedTime = 0.1f,
                TimeRate = 1,
                EnterTime = 10.05f,
            }
        );
        var layer = new MecanimSnapshotInterpolator().Interpolate(from, to, factor).Message.Layers![0];
        Assert.Equal(state, layer.StateHash);
        Assert.Equal(time, layer.NormalizedTime, 1e-4f);
    }

    /// <summary>
    /// Going from 0.9 to 0.1 in the same state means that the loop wrapped, so the end counts as
    /// 1.1 and the middle is 1. A plain average would give 0.5 and play the clip backwards.
    /// </summary>
    [Fact]
    public void Between_two_snapshots_a_loop_continues_past_its_end()
    {
        var from = Hands(10, new() { StateHash = 1, NormalizedTime = 0.9f });
        var to = Hands(10.1f, new() { StateHash = 1, NormalizedTime = 0.1f });
        Assert.Equal(1, new MecanimSnapshotInterpolator().Interpolate(from, to, 0.5f).Message.Layers![0].NormalizedTime, 1e-4f);
    }

    [Fact]
    public void The_history_shows_states_that_ended_before_the_snapshot()
    {
        using var client = Open();
        var (owner, sync) = Make();
        sync.Tick(1);
        // Empties the history first, so that it only holds what happens after recording is
        // switched on.
        sync.TakeHistory();
        owner.Play(Animator.Hash("Shot"), 1, 0.5f);
        sync.RecordsHistory = true;
        sync.Tick(1.04f);
        owner.Play(Animator.Hash("Idle"), 1, 0);
        sync.Tick(1.08f);
        var sent = sync.Capture();
        sent.History = sync.TakeHistory();
        var received = new MecanimStateMessage { Time = 1.1f, History = new() };
        received.Deserialize(new NetReader(sent.ToBytes()));

        // The older message has no layers. The Idle at the first factor can therefore only come
        // from the history of the newer one.
        var older = new MecanimSnapshot
        {
            Message = new() { Time = 1, Floats = [] },
        };
        var newer = new MecanimSnapshot { Message = received };
        // Between 1 and 1.1 the factors mean 1.02, 1.06 and 1.1. Shot ran from 1.04 to 1.08, so
        // only the middle one shows it, although the snapshot itself already says Idle.
        string[] states =
        [
            .. new[] { 0.2f, 0.6f, 1 }.Select(factor => NameOf(new MecanimSnapshotInterpolator().Interpolate(older, newer, factor))),
        ];
        Assert.Equal(["Idle", "Shot", "Idle"], states);

        static string NameOf(MecanimSnapshot snapshot) =>
            new[] { "Idle", "Shot" }.Single(name => Animator.Hash(name) == snapshot.Message.Layers![1].StateHash);
    }

    /// <summary>
    /// Writes the same time into the layer, the message and the snapshot, so that the three agree.
    /// </summary>
    private static MecanimSnapshot Hands(float time, LayerStateMessage layer)
    {
        layer.Time = time;
        return new()
        {
            Time = time,
            Message = new()
            {
                Time = time,
                LayerCount = 1,
                Floats = [],
                Layers = [layer],
            },
        };
    }
}
