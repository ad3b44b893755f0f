/*
 * Plays the level testing mode with one or two complete clients that are connected through a local
 * room server. Meet starts the clients and waits until each has its own player; then the tests
 * press keys, let the bench run and compare the results. Local gives a client's own player and
 * Seen the copy of another player in that client. State of the game, such as
 * PlayerManager.Instance, belongs to one client and is therefore read inside its Do.
 */
using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Game.Pause;
using Korvanth.Vashmere.Level;
using Korvanth.Vashmere.Markers;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Start;
using Korvanth.Vashmere.Tools;
using Korvanth.Vashmere.UI;
using Korvanth.Vashmere.Weapons;
using Korvanth.Workshop;

namespace Korvanth.Vashmere.Tests.Tools;

public class LevelTestingTests
{
    /// <summary>
    /// Starts the clients in the same level and returns when each has a player. The caller owns the
    /// bench and has to dispose it. In TargetYard the players are then put 2 m apart, at x = 25 and
    /// 27; in other levels they stay where they spawned.
    /// </summary>
    private static Bench Meet(int players, string level, string? content = null)
    {
        var bench = new Bench(players, _ => new AppOptions { ContentFolder = content });
        foreach (var client in bench.Clients)
            client.Do(() =>
            {
                Recipes.Open();
                // The port has to be known before the level begins, because that is when the
                // client connects.
                EmbeddedRooms.Port = bench.RoomPort;
                LevelTesting.Begin(LevelCatalog.GetLevel(level));
            });
        bench.Until(() => bench.Clients.All(client => Local(client) != null), 60);
        // The spawn point is random and may be at a wall. The long lane has space in all directions.
        if (level == "TargetYard")
            for (var i = 0; i < players; i++)
                bench[i].Do(() => Local(bench[i])!.Transform.Position = new(25 + 2 * i, 0.05f, 30));
        return bench;
    }

    /// <summary>
    /// Returns null while the manager or the player is not ready, so it can be polled during
    /// loading, a respawn or a change of level.
    /// </summary>
    private static PlayerController? Local(Client client) =>
        client.Do(() => PlayerManager.HasInstance && PlayerManager.Instance.LocalPlayer is { IsInstantiated: true } player ? player : null);

    /// <summary>
    /// Needs an existing PlayerManager, so call it after Meet. With two clients the first remote
    /// player is the other client's.
    /// </summary>
    private static PlayerController? Seen(Client client) => client.Do(() => PlayerManager.Instance.RemotePlayers.FirstOrDefault());

    [Fact]
    public void Two_windows_meet_in_the_level_and_each_sees_what_the_other_does()
    {
        using var bench = Meet(2, "TargetYard");
        bench.Until(() => bench.Clients.All(client => Seen(client) != null));
        var (own, seen) = (Local(bench[0])!, Seen(bench[1])!);
        var start = own.Transform.Position;

        bench[0].Input.Press(Key.W);
        bench[0].Input.Press(Key.LeftControl);
        bench.Run(1);
        // LeftControl stays down, so the player must still crouch when the second client is
        // checked.
        bench[0].Input.Release(Key.W);
        // Gives the copy in the other window time to arrive where the player stopped.
        bench.Run(1);

        Assert.InRange(Vector3.Distance(start, own.Transform.Position), 1, 3);
        Assert.Equal(own.Transform.Position.X, seen.Transform.Position.X, 0.02);
        Assert.Equal(own.Transform.Position.Z, seen.Transform.Position.Z, 0.02);
        Assert.Equal(MovementStateId.Crouch, seen.Movement.CurrentStateId());

        bench[0].Input.Tap(Key.G);
        bench.Run(2);
        var markers = bench[0].Do(() => MarkerControls.Instance!.ActiveViews.Keys);
        Assert.Single(markers.OfType<WeaponMarkerTrigger>());
    }

    [Fact]
    public void A_player_stays_where_they_are_when_the_connection_is_lost()
    {
        using var bench = Meet(2, "TargetYard");
        bench.Until(() => bench.Clients.All(client => Seen(client) != null));
        bench[1].Input.Press(Key.W);
        bench.Run(0.6);
        bench[1].Input.Release(Key.W);
        bench.Run(0.5);
        // Taken half a second after the key is released, when the player stands still.
        var (place, character) = (Local(bench[1])!.Transform.Position, Local(bench[1])!.ViewId);

        Bench.PullCable(bench[1].Do(() => PhotonNetwork.Client));
        // The loss has to be noticed first. Without this wait the next one would end at once, as
        // the client would still be in the room.
        bench.Until(() => !bench[1].Do(() => PhotonNetwork.inRoom), 30);
        bench.Until(() => bench[1].Do(() => PhotonNetwork.inRoom), 30);
        bench.Run(3);
        // The same id shows that the player kept their character and did not spawn anew.
        Assert.Equal(character, Local(bench[1])!.ViewId);
        Assert.Equal(0, Vector3.Distance(place, Local(bench[1])!.Transform.Position), 0.05);
        Assert.Equal(0, Vector3.Distance(place, Seen(bench[0])!.Transform.Position), 0.05);
        // The return must not leave a second copy of the player in the other window.
        Assert.Equal(1, bench[0].Do(() => PlayerManager.Instance.RemotePlayers.Count));
    }

    [Fact]
    public void Footsteps_and_landings_sound_like_the_ground()
    {
        using var bench = Meet(1, "TargetYard");
        var client = bench[0];
        client.Input.Press(Key.D);
        bench.Run(1.2);
        client.Input.Tap(Key.Space);
        client.Input.Release(Key.D);
        bench.Run(1.2);

        client.Do(() =>
        {
            // The trace also holds other sounds and moments, so it is cut down to the starts of
            // step sounds.
            var steps = Audio.Trace.Where(t => t.Path.Contains("/Steps/") && t.Moment == AudioMoment.Start).ToArray();
            Assert.InRange(steps.Count(s => s.Path.EndsWith("/Step", StringComparison.Ordinal)), 2, 6);
            Assert.Single(steps, s => s.Path.EndsWith("/Jump", StringComparison.Ordinal));
            Assert.Single(steps, s => s.Path.EndsWith("/Land", StringComparison.Ordinal));
        });
    }

    [Fact]
    public void The_touch_controls_move_the_player()
    {
        using var bench = Meet(1, "TargetYard");
        var (client, player) = (bench[0], Local(bench[0])!);
        client.Do(() =>
        {
            PlayerControls.Instance!.SetSourceType(InputSource.TouchScreen);
            // Without the double tap, the jump at the end can be put down to the button.
            PlayerControls.Instance.ApplySettings(new ControlsSettings { JumpByDoubleTap = false });
        });
        var start = player.Transform.Position;
        client.Input.Touch(0, 200, 200);
        bench.Run(0.1);
        // The finger first rests at one point for 0.1 s and then moves 130 pixels up, which pushes
        // the stick forward.
        client.Input.Touch(0, 200, 330);
        bench.Run(0.5);
        Assert.NotEmpty(client.Do(() => Scenes.FindFirst<TouchDebug>()!.GetComponentsInChildren<TextView>()));
        client.Input.Lift(0);
        bench.Run(0.3);
        var moved = player.Transform.Position - start;
        Assert.InRange(Vector3.Dot(moved, player.Transform.Forward), 1.5f, 3.2f);

        // The middle of the button, computed from the layout.
        var (width, height) = client.Do(() => (Screen.Width, Screen.Height));
        // The layout is 1080 units high and the button lies 125 from the right and 465 from the
        // bottom. On a screen of 1920 x 1080 that is (1795, 465), and at a height of 720 the
        // distances shrink to 83 and 310.
        client.Input.Touch(1, width - 125 * height / 1080f, height * 465 / 1080f);
        bench.Until(() => player.Movement.CurrentStateId() == MovementStateId.Jump, 1);
    }

    [Fact]
    public void Each_blocker_only_blocks_its_own_controls()
    {
        using var bench = Meet(1, "TargetYard");
        var (client, controls) = (bench[0], bench[0].Do(() => PlayerControls.Instance!));
        var seen = "";
        // Turns the latest input into words. "looks" comes last and has no space after it, which
        // is why the expected texts without it end in a space.
        controls.InputReady = input =>
            seen =
                $"{(input.MoveY > 0 ? "moves " : "")}{(input.Fire ? "fires " : "")}{(input.Crouch ? "crouches " : "")}{(input.Look.Y > 0 ? "looks" : "")}";
        foreach (var key in (Key[])[Key.W, Key.LeftControl])
            client.Input.Press(key);
        client.Input.PressMouse(0);
        // Blockers are told apart by object, so two plain objects stand for two reasons to block.
        var (phase, screen) = (new object(), new object());

        Says("moves fires crouches looks");
        client.Do(() => controls.AddInputBlocker(phase));
        // Added twice but removed once below: the same object counts as one blocker.
        client.Do(() => controls.AddInputBlocker(phase));
        // An input blocker stops moving and firing but leaves crouching and looking.
        Says("crouches looks");
        client.Do(() => controls.AddControlsBlocker(screen));
        // A controls blocker stops looking as well, while crouching still gets through.
        Says("crouches ");
        client.Do(() => controls.RemoveInputBlocker(phase));
        // Removing one blocker must not lift what the other still blocks.
        Says("crouches ");
        client.Do(() => controls.RemoveControlsBlocker(screen));
        Says("moves fires crouches looks");

        void Says(string expected)
        {
            // Looking is a movement of the mouse and not a held key, so the mouse has to move
            // again for each check.
            client.Input.Move(10, 0);
            bench.Step();
            Assert.Equal(expected, seen);
        }
    }

    [Fact]
    public void The_tools_respawn_the_player()
    {
        using var bench = Meet(1, "TargetYard");
        var client = bench[0];
        // A respawn creates a new network object, so a changed id is the sign of it.
        var before = Local(client)!.ViewId;
        client.Input.Tap(Key.M);
        bench.Run(0.2);
        client.Do(() => client.Input.Click(client.Find<LevelTestingTools>()!.Transform.Find("Player/Reset")!));
        bench.Until(() => Local(client) is { } player && player.ViewId != before);
    }

    [Fact]
    public void The_tools_show_the_player_from_outside_and_graphs_of_the_network()
    {
        using var bench = Meet(1, "TargetYard");
        var client = bench[0];
        Choose("Models/View");
        Assert.Equal(ViewMode.TPS, Local(client)!.ViewMode);
        Choose("Models/Graphs");
        Assert.Single(client.Do(() => Scenes.FindAll<NetworkGraphView>()));
        // The same buttons switch the graphs and the outside view off again, and the last check
        // needs both gone.
        Choose("Models/Graphs");
        Choose("Models/View");
        Assert.Equal((ViewMode.FPS, 0), (Local(client)!.ViewMode, client.Do(() => Scenes.FindAll<NetworkGraphView>().Length)));

        // Opens the tools with M before it clicks, as they have to exist for the button to be
        // found.
        void Choose(string button)
        {
            client.Input.Tap(Key.M);
            bench.Run(0.2);
            client.Do(() => client.Input.Click(client.Find<LevelTestingTools>()!.Transform.Find(button)!));
            bench.Run(0.2);
        }
    }

    [Theory]
    [InlineData("Copies")]
    [InlineData("ExactCopies")]
    public void Five_copies_repeat_what_the_player_does(string button)
    {
        using var bench = Meet(1, "TargetYard");
        var (client, player) = (bench[0], Local(bench[0])!);
        Choose();
        bench.Until(() => Copies().Length == 5, 5);
        var start = player.Transform.Position;
        // The copies need a second to take their places before these are measured.
        bench.Run(1);
        var places = Copies().Select(copy => copy.Transform.Position).ToArray();
        Assert.All(places, place => Assert.InRange(Vector3.Distance(place, start), 3, 5));

        client.Input.Press(Key.S);
        bench.Run(1);
        var way = Vector3.Distance(start, player.Transform.Position);
        // How far each copy still lags behind the player, in metres. Zip pairs a copy with its old
        // place by index. The spread divided by the speed gives seconds: 2 m at 5 m/s are 0.4 s.
        float[] ways = [.. Copies().Zip(places, (copy, place) => way - Vector3.Distance(place, copy.Transform.Position))];
        // The last copy is 0.4 s behind the first.
        Assert.InRange((ways.Max() - ways.Min()) / player.Movement.Velocity().Length(), 0.3f, 0.5f);
        // Released after the measurement, because the speed of the moving player is the divisor
        // above.
        client.Input.Release(Key.S);

        Choose();
        Assert.Empty(Copies());
        // The copies are brought back to check that they also vanish when the player's own object
        // is destroyed.
        Choose();
        client.Do(player.DestroyNetworkObject);
        bench.Run(0.5);
        Assert.Empty(Copies());

        PlayerController[] Copies() => client.Do(() => PlayerManager.Instance.RemotePlayers.ToArray());

        void Choose()
        {
            client.Input.Tap(Key.M);
            bench.Run(0.2);
            client.Do(() => client.Input.Click(client.Find<LevelTestingTools>()!.Transform.Find("Player/" + button)!));
            bench.Run(0.2);
        }
    }

    [Fact]
    public void A_weapon_on_the_wall_can_be_picked_up()
    {
        using var bench = Meet(1, "TargetYard");
        var client = bench[0];
        // Rules out that the player had the weapon from the start, which would make the last check
        // worthless.
        Assert.False(Local(client)!.Weaponry.HasWeapon(WeaponId.AWM));
        client.Do(() => Local(client)!.Transform.Position = new(27, 0.05f, 2.9f));
        bench.Run(0.5);
        Assert.Equal(WeaponId.AWM, Local(client)!.Weaponry.CurrentWeapon!.WeaponId);
    }

    [Fact]
    public void After_the_explosion_everybody_respawns_and_one_player_has_the_bomb()
    {
        // Makes a changed copy of the content in which the testing mode has the bomb switched on.
        var content = GameContent.Changed("Tools/LevelTesting.xml", "<LevelTesting ", "<LevelTesting _bombEnabled=\"true\" ");
        using var bench = Meet(2, "Saltgate", content);
        // The bomb is handed out some time after the players appear, so the test waits for a
        // carrier.
        bench.Until(() => Bombers() == 1);
        bench[0].Do(() => Local(bench[0])!.Weaponry.AddWeaponById(WeaponId.Deagle));
        bench.Run(0.5);
        // Both clients must know of the one dropped weapon, so that its removal can be checked
        // later.
        Assert.Equal([1, 1], Drops());
        var before = bench.Clients.Select(client => Local(client)!.ViewId).ToArray();

        var bomber = bench.Clients.First(client => client.Do(() => BombManager.Instance.Carrier.IsLocalBomber()));
        // The assignment also yields its value, so site is the position to which the bomber has
        // just been moved.
        var site = bomber.Do(() => Local(bomber)!.Transform.Position = BombManager.Instance.BombSites[0].Transform.Position);
        bench.Run(0.5);
        bomber.Do(() => BombManager.Instance.StartPlant());
        bench.Run(3);
        bomber.Do(() => BombManager.Instance.PlantBomb(site, 0));
        // Longer frames make the long wait cheaper: 39 s take 780 frames of 50 ms.
        bench.FrameTime = 1 / 20.0;
        bench.Run(39);
        // After 39 s the characters are still the old ones, and 8 s later they have been replaced.
        // Together the two checks set the limits for the explosion and the respawn.
        Assert.Equal(before, bench.Clients.Select(client => Local(client)!.ViewId));
        bench.Run(8);

        Assert.All(bench.Clients, client => Assert.DoesNotContain(Local(client)!.ViewId, before));
        Assert.Equal(1, Bombers());
        Assert.Equal([0, 0], Drops());

        // A client without a player at this moment counts as having no bomb.
        int Bombers() => bench.Clients.Count(client => Local(client)?.Weaponry.HasWeapon(WeaponId.Bomb) == true);

        int[] Drops() => [.. bench.Clients.Select(client => client.Do(() => WeaponDropManager.Instance.Drops.Count))];
    }

    [Fact]
    public void Escape_opens_the_settings_and_the_way_to_another_level()
    {
        using var bench = Meet(1, "TargetYard");
        var client = bench[0];
        Press(Key.Escape);
        var pause = client.Find<PauseHud>()!;
        Assert.True(client.Do(() => pause.IsOpened && !Input.PointerCaptured));
        var start = Local(client)!.Transform.Position;
        client.Input.Press(Key.W);
        bench.Run(0.5);
        client.Input.Release(Key.W);
        // W was held for half a second, so an equal position shows that the open menu blocks
        // walking.
        Assert.Equal(start, Local(client)!.Transform.Position);

        Click(client.Find<PauseSideBar>()!.SettingsTabButton);
        Click(SettingsPart("Tabs/Controls"));
        // Changes how crouching is controlled. The tap on LeftControl further down relies on it,
        // as the player must still crouch after the key is up.
        Click(SettingsPart("Pages/Controls/Hands/Lines/Crouch/Control/Choice").GetComponentInChildren<Button>()!);
        Click(SettingsPart("Foot/Apply"));
        // Keys that open the tools or shoot the player in the game do nothing here.
        Press(Key.M);
        Press(Key.I);
        Press(Key.Escape);
        Assert.False(client.Do(() => pause.IsOpened || client.Find<LevelTestingTools>() != null));
        Press(Key.LeftControl);
        Assert.Equal(MovementStateId.Crouch, Local(client)!.Movement.CurrentStateId());

        Press(Key.Escape);
        Click(client.Find<LevelSelect>()!.Transform.Find("Right")!);
        Click(client.Find<LevelTabController>()!.Transform.Find("Card/Visit")!);
        // The old player would satisfy the second condition alone, so the old level has to be gone
        // too.
        bench.Until(() => client.Do(() => !Scenes.IsLoaded("TargetYard")) && Local(client) != null, 60);
        Assert.True(client.Do(() => Input.PointerCaptured));

        Component SettingsPart(string path) => client.Do(() => SettingsController.Instance!.Transform.Find(path)!);

        void Press(Key key)
        {
            client.Input.Tap(key);
            bench.Run(0.5);
        }

        void Click(Component target)
        {
            client.Input.Click(target);
            bench.Run(0.5);
        }
    }
}
