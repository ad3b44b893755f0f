/*
 * Drives the shooting range with one client by shooting at its buttons and dummies. ShootButton
 * finds a button by its label and ShootDummy a head; both pass a line of fire to Shoot, which
 * casts the hit and applies it to the receivers. The constructor waits for the local player, on
 * whom these helpers depend. Code that touches the game's singletons has to run inside Do, and Run
 * or Until must let time pass before a result can be seen.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Training;
using Korvanth.Vashmere.Missions;
using Korvanth.Vashmere.Missions.Configuration;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Tests.Match;
using Korvanth.Vashmere.Weapons;
using static Korvanth.Rooms.Match.MatchStates;

namespace Korvanth.Vashmere.Tests.Modes;

public sealed class TrainingTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test, so no drill or setting is carried over to the
    /// next one.
    /// </summary>
    private readonly MatchBed _range = new(1, "Training", "TargetYard");

    public TrainingTests()
    {
        _range.Join(0);
        _range.Until(() => _range.Player(0) != null);
    }

    public void Dispose() => _range.Dispose();

    [Fact]
    public void Shots_at_the_board_start_a_drill_that_ends_with_the_last_dummy()
    {
        Assert.Equal(Playing, _range.State(0));
        var states = new List<ModeStateInfo>();
        var kills = new List<DummyKilledInfo>();
        // The listeners must be there before the first shot, because the lists are compared with
        // the complete course of events.
        _range[0].Do(() => Range.ModeStateChangedEvent.AddListener(states.Add));
        _range[0].Do(() => Range.DummyKilledEvent.AddListener(kills.Add));
        var (headshots, hardKills, sessions) = (0, 0, 0);
        _range[0]
            .Do(() =>
            {
                var headshot = new TrainingCondition
                {
                    IsHeadShot = { Enabled = true, Value = true },
                    WeaponId = { Enabled = true, Value = WeaponId.USP },
                    SingleSession = { Enabled = true, Value = true },
                };
                var hard = new TrainingCondition { Difficulty = { Enabled = true, Value = TrainingDifficulty.Hard } };
                // Creating a trigger is enough to make it count, so no reference is kept. Both
                // raise the same sessions, and the hard one must stay at 0 because the drill runs
                // at Normal.
                _ = new TrainingTrigger(new(), headshot, (_, points) => headshots += points, _ => sessions++);
                _ = new TrainingTrigger(new(), hard, (_, points) => hardKills += points, _ => sessions++);
            });

        ShootButton("Medium");
        ShootButton("Start");
        // Choosing "Medium" raised no event by itself; it shows up as Normal in the one event that
        // "Start" raises.
        Assert.Equal([new ModeStateInfo(TrainingScenario.Aim, TrainingDifficulty.Normal, IsStarted: true)], states);
        _range.Until(() => _range[0].Do(() => Scenes.FindAll<DummyController>().Length) == 2, 10);
        // A shot at "Standing" leaves the running drill alone, so there is still one event.
        ShootButton("Standing");
        Assert.Single(states);

        // The condition also does the work: each check shoots at one dummy and then asks whether
        // the drill has ended.
        _range.Until(
            () =>
            {
                _range[0].Do(ShootDummy);
                return _range[0].Do(() => !Scenes.FindAll<AimModeController>()[0].HasRun);
            },
            90
        );
        // 25 dummies are gone at the end. The kill events are compared with KillCount instead,
        // which is a count of its own.
        Assert.Equal(25, _range[0].Do(() => Range.SpawnManager.DestroyedCount));
        Assert.Equal(_range[0].Do(() => Range.SpawnManager.KillCount), kills.Count);
        Assert.All(kills, kill => Assert.Equal((WeaponId.USP, true), (kill.WeaponId, kill.IsHeadShot)));
        // A drill that runs to its end raises no further event.
        Assert.Single(states);
        Assert.Equal((kills.Count, 0, 1), (headshots, hardKills, sessions));

        // In contrast to "Standing" before, "Moving" ends the drill, which gives the third event
        // with IsStarted false.
        ShootButton("Start");
        _range.Run(1);
        ShootButton("Moving");
        Assert.Equal([true, true, false], states.Select(state => state.IsStarted));
    }

    [Fact]
    public void A_burst_at_the_start_button_does_not_stop_the_drill_again()
    {
        ShootButton("Start");
        // The label is the check, since ShootButton throws if no button has it. The four shots
        // fall about 0.15 to 0.6 seconds after the start and must leave "Stop" in place.
        for (var shot = 0; shot < 4; shot++)
            ShootButton("Stop", pause: 0.15);
        // After the longer pause of 0.3 seconds the shot counts again, and the next call finds
        // "Start".
        ShootButton("Stop");
        ShootButton("Start");
    }

    [Fact]
    public void Players_in_training_respawn_and_have_unlimited_ammunition()
    {
        _range[0].Do(() => GameController.Instance.KillLocalPlayer());
        // Waiting for the death first matters: without it, the next wait could be met by the
        // player who is not dead yet. A dead player may also be missing altogether.
        _range.Until(() => _range.Player(0) == null || _range.Player(0)!.IsDead);
        _range.Until(() => _range.Player(0) is { IsDead: false }, 5);
        _range[0]
            .Do(() =>
            {
                Assert.True(((GunController)PlayerManager.Instance.LocalPlayer!.Weaponry.GetWeapon(2)!).Rounds.InfiniteMagazine);
                PlayerManager.Instance.LocalPlayer.Transform.Position = new(12.5f, 0, 8);
            });
        ShootButton("Follow me");
        _range.Run(3);
        Assert.Equal(14, _range[0].Do(() => Scenes.FindFirst<RecoilTarget>()!.Transform.Position.X), 0.05f);
    }

    [Fact]
    public void A_change_of_the_materials_also_changes_the_dummies()
    {
        var before = GetMaterials();
        _range[0].Do(() => VideoSettingsManager.Instance.SetShaderDetail(QualityLvl.VeryLow));
        // Without any dummies, the comparison below would hold for two empty lists.
        Assert.NotEmpty(before);
        Assert.Empty(before.Intersect(GetMaterials()));

        Material?[] GetMaterials() =>
            _range[0]
                .Do(() =>
                    Scenes
                        .FindAll<DummyController>(inactive: true)
                        .Select(dummy => dummy.GetComponentInChildren<CharacterLodGroup>(inactive: true)!.Material)
                        .ToArray()
                );
    }

    [Fact]
    public void The_course_behind_the_wall_does_not_draw_the_shooting_range()
    {
        Assert.True(IsRangeDrawn(16, 5));
        Assert.True(IsRangeDrawn(37, 16));
        // X is the same as in the line above, so it is Z, 38 instead of 16, that puts the player
        // behind the wall.
        Assert.False(IsRangeDrawn(37, 38));

        bool IsRangeDrawn(float x, float z)
        {
            // The player is moved directly, and the short run afterwards gives the game time to
            // switch the renderer. The beam stands for the whole range.
            _range[0].Do(() => PlayerManager.Instance.LocalPlayer!.Transform.Position = new(x, 0, z));
            _range.Run(0.3);
            return _range[0].Do(() => SceneObject.Find("Beam")!.GetComponent<MeshRenderer>()!.Enabled);
        }
    }

    private static AimTrainingMainController Range => ((AimTrainingGameController)GameController.Instance).MainController!;

    /// <summary>Shoots from in front of the board.</summary>
    private void ShootButton(string text, double pause = 0.3)
    {
        // The pause comes before the shot, so it also separates this shot from the one before.
        _range.Run(pause);
        _range[0]
            .Do(() =>
            {
                var button = Scenes
                    .FindAll<InteractableScreenButtonBase>()
                    .Single(one => one.GetComponentInChildren<Label>()!.Text == text);
                var place = (CanvasRect)button.Transform;
                // Starts 2 units in front of the middle of the button and goes straight at it.
                Shoot(place.TransformPoint(new(place.Rect.Center, 0)) - place.Forward * 2, place.Forward);
            });
    }

    private static void ShootDummy()
    {
        // The drill loop calls this again and again, also at moments when no dummy is up.
        if (Scenes.FindFirst<DummyController>() is not { } dummy)
            return;
        // Aims slightly above the head bone, from 2 units away along Z, because the drill test
        // expects headshots throughout.
        var head = dummy.GetComponentInChildren<BipedMap>()!.Head!.Position + new Vector3(0, 0.1f, 0);
        Shoot(head - Vector3.UnitZ * 2, Vector3.UnitZ);
    }

    /// <summary>
    /// Skips input, recoil and rate of fire. The ballistics come from the weapon in slot 2, but the
    /// message names the weapon in hand, so the pistol has to be drawn for a kill to count for it.
    /// </summary>
    private static void Shoot(Vector3 from, Vector3 direction)
    {
        var player = PlayerManager.Instance.LocalPlayer!;
        var gun = (GunParameters)player.Weaponry.GetWeapon(2)!.Parameters;
        var shot = new HitParameters(gun.PenetrationPower, gun.ArmorPenetration, gun.HitRange, gun.Impulse, gun.Damage);
        foreach (var (receiver, hits) in HitCaster.Cast(from, direction, shot).PlayerHits)
            receiver.ApplyShot(
                new NetworkMessage
                {
                    direction = direction,
                    weaponId = player.Weaponry.CurrentWeapon!.WeaponId,
                    hits = [.. hits],
                },
                player.GetController<PlayerHitController>()
            );
    }
}
