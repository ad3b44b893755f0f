/*
 * Throws grenades among several clients and compares explosions, damage, blindness, smoke and
 * sound. Some tests throw with the Fire key, which tests the way from the hand to the explosion.
 * Others call GrenadeManager.Throw with a chosen place and a downward direction, so the result
 * does not depend on aim. Either way the crowd must run long enough for the fuse before anything
 * is read. Watch collects the explosions that each client reports and has to be called before the
 * throw.
 */
using Korvanth.Engine.Sounds;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Players;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>Every client simulates grenades by itself. They must explode at the same place for all.</summary>
public sealed class GrenadeTests
{
    [Fact]
    public void A_grenade_explodes_once_in_the_same_place_for_everybody()
    {
        using var crowd = Armoury.Open(3);
        // The listeners must be in place before the throw, because only later explosions are
        // recorded.
        var seen = Watch(crowd);
        crowd[0].Do(() => crowd.Own(0).Weaponry.AddWeaponById(WeaponId.GrenadeHE));
        crowd.Run(1);
        var start = crowd.Own(0).Transform.Position;

        crowd.Keys(0).Fire = true;
        crowd.Run(0.5);
        // Holding the key only prepares the throw, so after half a second the grenade is still in
        // the hand.
        Assert.True(crowd.Own(0).Weaponry.HasWeapon(WeaponId.GrenadeHE));
        crowd.Keys(0).Fire = false;
        // The reload key is pressed right as the throw begins and stays down, and it must not stop
        // the throw.
        crowd.Keys(0).Reload = true;
        crowd.Run(1);
        Assert.False(crowd.Own(0).Weaponry.HasWeapon(WeaponId.GrenadeHE));
        Assert.Equal(WeaponId.Knife, crowd.Own(0).Weaponry.CurrentWeapon!.WeaponId);
        crowd.Run(1.5);

        // Single fails if a client saw no explosion or more than one. The events are compared
        // without any tolerance.
        Assert.All(seen, explosions => Assert.Equal(seen[0].Single(), explosions.Single()));
        // The grenade flies forward along Z, lands 12 to 30 metres away near the ground and strays
        // sideways by half a metre at most.
        Assert.InRange(seen[0][0].position.Z - start.Z, 12, 30);
        Assert.InRange(seen[0][0].position.Y, 0, 0.3f);
        Assert.Equal(0, seen[0][0].position.X - start.X, 0.5f);
    }

    [Fact]
    public void Changing_weapons_during_a_throw_leaves_only_the_chosen_one_in_hand()
    {
        using var crowd = Armoury.Open(2);
        var weaponry = crowd.Own(0).Weaponry;
        crowd[0].Do(() => weaponry.AddWeaponById(WeaponId.GrenadeFlash));
        crowd[0].Do(() => weaponry.AddWeaponById(WeaponId.GrenadeHE));
        crowd.Run(1);
        crowd.Keys(0).Fire = true;
        crowd.Run(0.2);
        crowd.Keys(0).Fire = false;
        // This short wait puts the change of weapons into the middle of the throw.
        crowd.Run(0.05);
        crowd[0].Do(() => weaponry.SwitchToSlot(WeaponId.GrenadeFlash.GetSlot()));
        crowd.Run(0.5);

        // The same player is checked as seen by itself and by client 1.
        foreach (var seen in (WeaponryController[])[weaponry, crowd.See(1, 0)!.Weaponry])
        {
            Assert.Equal([WeaponId.Knife, WeaponId.GrenadeFlash], seen.GetWeapons().Select(weapon => weapon.WeaponId));
            // Exactly one weapon may be held. Two at once, or none, make Single fail.
            Assert.Equal(WeaponId.GrenadeFlash, seen.GetWeapons().Single(weapon => weapon.HoldState == WeaponHoldState.Primary).WeaponId);
        }
    }

    [Fact]
    public void A_thrown_grenade_cannot_be_picked_up_when_its_thrower_gets_another_one_or_dies()
    {
        using var crowd = Armoury.Open(2);
        Throw();
        Throw();
        // The second grenade was released only 0.1 seconds earlier, so the player dies right after
        // the throw.
        crowd[0].Do(() => crowd.Own(0).Life.SendDie());
        crowd.Run(0.5);
        // Neither the new grenade nor the death may leave a thrown one on the ground, on either
        // client.
        Assert.Equal(("", ""), (crowd.Drops(0), crowd.Drops(1)));

        // The objects of thrown grenades are used again.
        crowd.Spawn(0);
        crowd.Run(0.5);
        // The player must be able to hold a grenade again after the earlier ones were thrown.
        crowd[0].Do(() => crowd.Own(0).Weaponry.AddWeaponById(WeaponId.GrenadeHE, WeaponSetMode.OnlySet));
        crowd.Run(0.5);
        Assert.True(crowd.Own(0).Weaponry.HasWeapon(WeaponId.GrenadeHE));

        void Throw()
        {
            crowd[0].Do(() => crowd.Own(0).Weaponry.AddWeaponById(WeaponId.GrenadeHE));
            crowd.Run(0.6);
            crowd.Keys(0).Fire = true;
            crowd.Run(0.2);
            crowd.Keys(0).Fire = false;
            crowd.Run(0.1);
        }
    }

    [Fact]
    public void An_explosion_hurts_enemies_by_distance_but_not_teammates_or_behind_walls()
    {
        using var crowd = Armoury.Open(5);
        // The wall covers 7.2 to 7.8 along X and stands in every client, since each one has a
        // scene of its own.
        for (var i = 0; i < crowd.Count; i++)
            crowd[i].Do(() => Wall(new(7.5f, 1, 0), new(0.6f, 4, 6)));
        Explode(new(5.5f, 0.5f, 0));
        // Unhurt players have different health, 99 for player 1 down to 96 for player 4, so a
        // mix-up of players would show.
        var (near, covered) = (Health(1), Health(3));
        Explode(new(0, 0.5f, 0));
        // Player 1 is hurt twice, so the second loss is counted from what the first explosion
        // left.
        var lostFarther = near - Health(1);

        Assert.InRange(99 - near, 30, 90);
        // The second explosion is farther from player 1, so it must cost less than the first, but
        // at least 5.
        Assert.InRange(lostFarther, 5, 99 - near);
        Assert.Equal(97, covered);
        // The thrower stood in the second explosion. Teammates are not protected either.
        Assert.True(Health(0) < 60);
        // Players 2 and 4 still have all their health, though nothing shielded them as the wall
        // shields player 3.
        Assert.Equal((98, 96), (Health(2), Health(4)));

        void Explode(Vector3 place)
        {
            crowd[0].Do(() => GrenadeManager.Instance.Throw(WeaponId.GrenadeHE, place, -Vector3.UnitY, 0, ThrowType.Near));
            // Long enough for the grenade to go off, so the health can be read right afterwards.
            crowd.Run(2.2);
        }

        int Health(int who) => crowd[who].Do(() => PhotonNetwork.player.GetHealth());
    }

    [Fact]
    public void Players_who_return_are_not_hurt_by_earlier_explosions()
    {
        using var crowd = Armoury.Open(2);
        var seen = Watch(crowd);
        var line = crowd[1].Do(() => PhotonNetwork.Client);
        Bench.PullCable(line);
        // This one goes off while client 1 is cut off.
        Explode();
        crowd.Run(2);
        Bench.PlugIn(line);
        crowd.Run(0.5);
        // Client 1 records the missed explosion once but loses no health by it.
        Assert.Equal((1, 99), (seen[1].Count, Health()));
        Explode();
        Assert.InRange(Health(), 0, 98);

        void Explode()
        {
            // The place is taken anew for each throw, always 4 metres beside player 1.
            var place = crowd.Own(1).Transform.Position + new Vector3(-4, 0.5f, 0);
            crowd[0].Do(() => GrenadeManager.Instance.Throw(WeaponId.GrenadeHE, place, -Vector3.UnitY, 0, ThrowType.Near));
            crowd.Run(2.2);
        }

        int Health() => crowd[1].Do(() => PhotonNetwork.player.GetHealth());
    }

    [Fact]
    public void In_the_open_the_damage_only_depends_on_the_distance()
    {
        using var crowd = Armoury.Open(2);
        var grenade = (GrenadeParameters)crowd[1].Do(() => WeaponManager.Instance.GetParameters(WeaponId.GrenadeHE));
        foreach (var metres in (float[])[6.5f, 4])
        {
            // Health is read again before each throw, so the second loss does not include the
            // first.
            var (feet, before) = (crowd.Own(1).Transform.Position, Health());
            var place = feet + new Vector3(-metres, 0.5f, 0);
            crowd[0].Do(() => GrenadeManager.Instance.Throw(WeaponId.GrenadeHE, place, -Vector3.UnitY, 0, ThrowType.Near));
            crowd.Run(2.2);
            // The distance runs from the grenade to a point 0.85 metres above or below it on the
            // player. For 6.5 metres along the ground this gives about 6.56, and for 4 metres
            // about 4.09.
            var distance = new Vector2(metres, 0.85f).Length();
            // The curve takes the distance as a share of the damage radius and returns the share
            // of full damage, which must match within 4 points.
            var share = grenade.DamageCurve.Evaluate(distance / grenade.DamageRadius);
            Assert.Equal(grenade.Damage * share, before - Health(), 4f);
        }

        int Health() => crowd[1].Do(() => PhotonNetwork.player.GetHealth());
    }

    /// <summary>
    /// The rows are a player who faces the flash, one who is turned away, one behind a wall and one
    /// who is too far off. Turning away shortens the blindness but does not protect the ears.
    /// </summary>
    [Theory]
    [InlineData(6, 0, false, 3f, true)]
    [InlineData(6, 180, false, 0.5f, true)]
    [InlineData(6, 0, true, 0, false)]
    [InlineData(40, 0, false, 0, false)]
    public void A_flash_blinds_players_who_see_it_and_deafens_those_nearby(
        float distance,
        float turn,
        bool isCovered,
        float seconds,
        bool deafens
    )
    {
        using var crowd = Armoury.Open(2);
        // The wall stands 3 metres away, halfway to the grenade at 6 metres.
        if (isCovered)
            crowd[0].Do(() => Wall(new(0, 1, 3), new(6, 6, 0.3f)));
        crowd.Keys(0).Look = new(0, turn);
        crowd[1].Do(() => crowd.Own(1).Transform.Position = new(1, 0, distance));
        crowd.Run(0.2);
        crowd[1].Do(() => GrenadeManager.Instance.Throw(WeaponId.GrenadeFlash, new(0, 1, distance), -Vector3.UnitY, 0, ThrowType.Near));
        crowd.Run(1.4);
        // The flash has not gone off yet, so the frames counted below hold the whole blindness.
        Assert.False(IsBlind());

        var blind = 0;
        // Counts blind frames over five seconds at 60 frames each, so 180 of them make 3 seconds.
        for (var frame = 0; frame < 300; frame++)
        {
            crowd.Step();
            blind += IsBlind() ? 1 : 0;
        }
        Assert.Equal(seconds, blind / 60f, 0.5f);
        Assert.Equal(deafens, crowd[0].Do(() => Audio.Trace.Any(sound => sound.Path.EndsWith("/EarRinging", StringComparison.Ordinal))));

        // The white image fades out, and an alpha of 0.05 or less counts as seeing again.
        bool IsBlind() =>
            crowd[0]
                .Do(() => Scenes.FindFirst<FlashbangEffectController>() is { } flash && flash.GetComponent<RawImage>()!.Color.A > 0.05f);
    }

    [Fact]
    public void Smoke_also_blinds_players_who_enter_it_later()
    {
        using var crowd = Armoury.Open(2);
        crowd[0].Do(() => GrenadeManager.Instance.Throw(WeaponId.GrenadeSmoke, new(0, 1, 3), -Vector3.UnitY, 0, ThrowType.Near));
        crowd.Until(() => Cloud(0) != null);
        crowd.Run(4);
        crowd[1].Do(PhotonNetwork.Disconnect);
        crowd.Until(() => crowd[1].Do(() => PhotonNetwork.connectionState) == ConnectionState.Disconnected);
        // Removes the cloud that client 1 still has, so the one found after rejoining must be a
        // new one.
        crowd[1].Do(() => GrenadeManager.Instance.Deactivate());
        Assert.Null(Cloud(1));
        Assert.True(crowd[1].Do(PhotonNetwork.ReconnectAndRejoin));
        crowd.Until(() => Cloud(1) != null);
        // The returning client must get a cloud of 4 to 5 metres.
        Assert.InRange(Cloud(1)!.Value, 4, 5);
        crowd.Until(() => Cloud(0) == null);
        // Both clouds have to end at nearly the same time, although client 1 got its own later.
        crowd.Run(0.3);
        Assert.Null(Cloud(1));

        // The pattern matches exactly one sphere. No collider, several, or one of another shape
        // gives null.
        float? Cloud(int viewer) =>
            crowd[viewer]
                .Do(() =>
                    Physics.OverlapSphere(new(0, 1, 3), 1, 1 << Layers.VisibilityObstrucor) is [SphereCollider cloud]
                        ? cloud.Radius
                        : (float?)null
                );
    }

    [Fact]
    public void Hard_impacts_of_a_grenade_are_louder()
    {
        using var crowd = Armoury.Open(1);
        crowd[0].Do(() => GrenadeManager.Instance.Throw(WeaponId.GrenadeSmoke, new(0, 1.6f, 3), -Vector3.UnitY, 0, ThrowType.Far));
        crowd.Run(4);
        var bounces = crowd[0]
            .Do(() =>
                Audio.Trace.Where(sound => sound.Path.Contains("/Grenade/Drop") && sound.Parameter == "velocity").Select(Strength).ToArray()
            );

        Assert.True(bounces.Length > 1);
        // The first bounce must be strong and the last less than half of it: after 0.9, for
        // example, it has to be below 0.45.
        Assert.True(bounces[0] > 0.8f && bounces[^1] < bounces[0] / 2, string.Join(", ", bounces));

        // Converts the recorded velocity into loudness with the curve of the sound group, because
        // the trace holds only the raw value.
        static float Strength(AudioTrace sound) =>
            Assets
                .LoadAll<Mix>("Sounds")
                .Single()
                .All<Group>()
                .Single(group => group.Name == "BounceAround")
                .Strength.Evaluate(sound.Value);
    }

    private static void Wall(Vector3 center, Vector3 size)
    {
        var wall = new SceneObject("Wall", typeof(BoxCollider)) { Layer = Layers.BulletLayer, Tag = "SurfaceType/Concrete" };
        wall.Transform.Position = center;
        wall.GetComponent<BoxCollider>()!.Size = size;
    }

    /// <summary>
    /// Returns one list per client, in the order of the clients. The lists start empty and fill up
    /// while the crowd runs.
    /// </summary>
    private static List<GrenadeDetonatedEvent>[] Watch(Crowd crowd)
    {
        var seen = new List<GrenadeDetonatedEvent>[crowd.Count];
        for (var i = 0; i < crowd.Count; i++)
        {
            var watcher = new Watcher();
            seen[i] = watcher.Seen;
            crowd[i].Do(() => GrenadeManager.Instance.AddDetonationListener(watcher));
        }
        return seen;
    }

    private sealed class Watcher : IGrenadeDetonationListener
    {
        public List<GrenadeDetonatedEvent> Seen { get; } = [];

        public void OnGrenadeDetonatedEvent(GrenadeDetonatedEvent detonation) => Seen.Add(detonation);
    }
}
