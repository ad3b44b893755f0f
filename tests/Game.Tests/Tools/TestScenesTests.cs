/*
 * Plays whole scenes by name and checks what they show, sound or move. Tests without a network
 * room drive a Client and advance it by hand with Step, sixty steps to a second. Tests that need a
 * room use a Bench: its RoomPort is handed to EmbeddedRooms before the scene loads, state is read
 * through Do, and Until waits for a condition with a limit. Recipes.Open comes before the scene or
 * film in the tests that load one; the magazine test builds its objects by hand instead.
 */
using Korvanth.Vashmere.Effects;
using Korvanth.Vashmere.Game.UI;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Training;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tools;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Vashmere.World;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Tools;

public class TestScenesTests
{
    [Fact]
    public void Test_scenes_without_a_room_work()
    {
        using var client = new Client();
        Recipes.Open();
        Scenes.Load("Diagnostics", additive: false);
        client.Step(120);
        Assert.Equal("Initialized OK", Scenes.FindFirst<InAppTesting>()!.Transform.Find("State")!.GetComponent<Label>()!.Text);

        // Clicking also makes interface sounds, so paths with /Interface/ are filtered out below.
        // What is left must match in number and order, counting only the moments at which a sound
        // starts.
        client.Input.Click(SceneObject.Find("Sounds")!.Transform);
        client.Step(300);
        Assert.Equal(
            ["event:/Match/Tick", "event:/Match/LastTick", "event:/Match/Tick", "event:/Reward/Item"],
            Audio.Trace.Where(sound => sound.Moment == AudioMoment.Start && !sound.Path.Contains("/Interface/")).Select(sound => sound.Path)
        );

        // Announced before the click, so the expectation is in place by the time the other thread
        // throws.
        client.Expect("An exception of another thread");
        client.Input.Click(SceneObject.Find("Thread")!.Transform);
        // The exception comes from another thread, so no fixed number of steps can promise it. The
        // client is stepped until the log contains it.
        Patience.Until(() => client.Log.Contains("An exception of another thread"), () => client.Step());
        Assert.Equal("3 of 3", SceneObject.Find("Thread")!.Transform.Find("Text")!.GetComponent<Label>()!.Text);

        Scenes.Load("Dummies", additive: false);
        client.Step(400);
        var dummies = Scenes.FindAll<DummyMovementController>();
        Assert.Equal(3, dummies.Length);
        Assert.All(dummies, dummy => Assert.InRange(dummy.Transform.Position.X, -1.9f, 1.9f));
        // A dummy may be standing still at this moment, so one with a speed is enough.
        Assert.Contains(dummies, dummy => dummy.Speed != 0);

        Scenes.Load("AnimatorPerformance", additive: false);
        client.Step(120);
        // Both positions are read after the same step. An object that is carried stays within half
        // a unit of its carrier, and the message prints both places if it does not.
        var (hook, charm) = (SceneObject.Find("Hook")!.Transform.Position, SceneObject.Find("Charm")!.Transform.Position);
        Assert.True(Vector3.Distance(hook, charm) < 0.5f, $"What is carried about has been lost: {hook} {charm}");
    }

    [Fact]
    public void The_widget_gallery_has_pages_and_a_side_bar()
    {
        using var client = new Client();
        Recipes.Open();
        Scenes.Load("Widgets", additive: false);
        client.Step(60);
        var (side, page) = (SceneObject.Find("Side")!.CanvasRect, SceneObject.Find("Page")!.CanvasRect);
        // The width is kept as a number and the texts as an array, because the side bar and the
        // page are changed below and must be compared with how they began.
        var (width, first) = (side.Rect.Width, Shown());
        Assert.NotEmpty(first);
        client.Input.Click(SceneObject.Find("Next")!.Transform);
        client.Step(60);
        // The two pages may not share a single text, which shows that the old entries are gone and
        // not merely joined by new ones.
        Assert.Empty(first.Intersect(Shown()));

        var statistics = Scenes.FindFirst<GameModeField>()!;
        client.Input.Click(statistics.Transform.Find("Right")!);
        client.Step();
        Assert.Equal("Defusal and Deathmatch", statistics.Transform.Find("Text")!.GetComponent<Label>()!.Text);

        client.Input.Click(Scenes.FindAll<Label>().First(label => label.Text == "Another width"));
        client.Step(10);
        Assert.True(side.Rect.Width > width + 50 && page.Rect.Width < 1400, $"{width} {side.Rect.Width}");

        client.Input.Click(Scenes.FindAll<Label>().First(label => label.Text == "A dialog that closes itself"));
        client.Step(60);
        // One second after the click the countdown shows five seconds. The next 360 steps are six
        // seconds, so it runs out with a second to spare and the dialog must be gone.
        Assert.Equal("5 s", Scenes.FindFirst<CountdownContent>()!.GetComponent<Label>()!.Text);
        client.Step(360);
        Assert.Null(Scenes.FindFirst<Dialog>());

        // Searches the scene again on each call, so calls before and after a click give different
        // lists.
        static string[] Shown() => [.. Scenes.FindAll<TextView>().Select(view => view.GetComponentInChildren<Label>()!.Text)];
    }

    [Fact]
    public void T_shoots_the_player_and_the_body_falls()
    {
        using var bench = new Bench(1);
        var client = bench[0];
        client.Do(() =>
        {
            Recipes.Open();
            EmbeddedRooms.Port = bench.RoomPort;
            Scenes.Load("RagdollTesting", additive: false);
        });
        // HasInstance is asked first so that Instance is only used once it exists. The pattern
        // also gives false while there is no local player.
        bench.Until(() => client.Do(() => PlayerManager.HasInstance && PlayerManager.Instance.LocalPlayer is { IsInstantiated: true }), 60);
        bench.Run(1);
        client.Input.Tap(Key.T);
        bench.Until(() => client.Do(() => RagdollManager.Instance.GetRagdoll(PhotonNetwork.player.actorID)) != null, 10);
        // A corner that differs from the default vector shows that a decal has been written into
        // the mesh.
        bench.Until(
            () => client.Do(() => BloodDecalsDrawer.Instance.GetComponent<MeshRenderer>()!.Mesh!.Vertices.Any(corner => corner != default)),
            5
        );

        // Another hit moves the body, and U puts it back.
        bench.Run(2);
        // Read only after the body has had time to fall, because both distances below are measured
        // from this place.
        var place = Hip();
        client.Input.Tap(Key.Y);
        bench.Run(1);
        // The lower limit proves that the hit moved the body, the upper one that it was not flung
        // out of reach.
        Assert.InRange(Vector3.Distance(place, Hip()), 1, 20);
        client.Input.Tap(Key.U);
        bench.Run(0.1);
        Assert.InRange(Vector3.Distance(place, Hip()), 0, 0.3f);

        // Looks the ragdoll up again on each call and reads it through Do, so the position is the
        // current one.
        Vector3 Hip() => client.Do(() => RagdollManager.Instance.GetRagdoll(PhotonNetwork.player.actorID)!.Biped.Hip!.Position);
    }

    [Fact]
    public void The_game_test_starts_a_match_at_once()
    {
        using var bench = new Bench(1);
        bench[0]
            .Do(() =>
            {
                // Everything is set before Load, since the scene gets no further input and has to
                // reach its match alone.
                Recipes.Open();
                Quality.MaxLod = 3;
                EmbeddedRooms.Port = bench.RoomPort;
                LocalStore.SetInt("tutorial", 1);
                Scenes.Load("GameTesting", additive: false);
            });
        bench.Until(() => bench[0].Do(() => GameController.HasInstance && GameController.Instance.CurrentStateId != 0), 60);
    }

    [Fact]
    public void The_opening_film_is_shorter_after_the_first_time()
    {
        using var client = new Client();
        Recipes.Open();
        SoundManager.Instance.Loader.LoadGamePlayBanks();
        var lengths = new List<double>();
        // Both visits run in the same client, so whatever the first film leaves behind can shorten
        // the second.
        for (var visit = 0; visit < 2; visit++)
        {
            // Declared inside the loop, so each film has its own flag and a callback of the first
            // cannot end the second.
            var (isOver, start) = (false, Time.Now);
            CutSceneManager.Play(() => isOver = true);
            // At most 3000 steps, or 50 seconds. A film that never calls back then fails the
            // assertion below instead of hanging the test.
            for (var step = 0; step < 3000 && !isOver; step++)
                client.Step();
            Assert.True(isOver);
            lengths.Add(Time.Now - start);
        }
        // The last argument is a tolerance: 15.3 to 16.7 seconds pass here, and 6.3 to 7.7 for the
        // second visit.
        Assert.Equal(16, lengths[0], 0.7);
        Assert.Equal(7, lengths[1], 0.7);
    }

    [Fact]
    public void A_thrown_magazine_flies_and_disappears()
    {
        using var client = new Client();
        var hand = new SceneObject("Hand");
        var magazine = new SceneObject("Magazine", typeof(BoxCollider)).AddComponent<MagazineController>();
        magazine.AttachHand(hand.Transform);
        for (var step = 0; step < 60; step++)
        {
            // Sixty steps of 0.05 move the hand 3 units in one second.
            hand.Transform.Position += new Vector3(0.05f, 0, 0);
            client.Step();
        }
        magazine.Throw();
        // The hand moves at 3 m/s. The magazine is slower when it is released, no matter how long the hand held it.
        Assert.InRange(magazine.GetComponent<Body>()!.Velocity.X, 0.5f, 1.01f);
        // Taking up and throwing the same magazine again must reuse its Body, not add a second
        // one.
        magazine.AttachHand(hand.Transform);
        magazine.Throw();
        Assert.Single(magazine.GetComponents<Body>());
        client.Step(240);
        // The variable still holds a reference, so Assert.Null would fail. The engine's own ==
        // treats a destroyed object as null.
        Assert.True(magazine == null);
    }
}
