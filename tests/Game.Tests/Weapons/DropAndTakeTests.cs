/*
 * Lets two game clients drop, throw and take weapons and checks that both agree on what lies on
 * the ground and who holds what. The constructor spawns a drop manager in both clients, waits
 * until both are ready and ties each one to that client's own player, so a test can use the
 * manager at once. Tests act inside one client through Do, run the crowd so that the result
 * reaches the other client, and then read the state of both. The tests that throw by key call
 * ThrowToTheOther and then WalkOverIt when the weapon has to change hands; the second waits for an
 * AKR, so an AKR must have been thrown.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Items;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Settings;
using Korvanth.Vashmere.Tests.Players;
using Korvanth.Vashmere.Weapons;
using Korvanth.Zenk.Inventory;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>Weapons that one player drops and another one takes.</summary>
public sealed class DropAndTakeTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test, so the two clients and everything on their
    /// ground belong to one test.
    /// </summary>
    private readonly Crowd _crowd = new(2, weapons: [WeaponId.AKR, WeaponId.M4, WeaponId.USP]);

    public DropAndTakeTests()
    {
        for (var i = 0; i < _crowd.Count; i++)
            _crowd[i]
                .Do(() =>
                {
                    ((Photon.NetworkObjectPool)PhotonNetwork.ObjectPool!).RegisterSingleton<WeaponDropManager>();
                    // Spawning runs as a routine and need not be finished when this returns, hence
                    // the wait after the loop.
                    PlayerManager.Instance.StartRoutine(WeaponDropManager.Spawn(WeaponManager.Instance.GetAllWeaponParameters()));
                });
        // Both clients must be ready, not just the first, because the next loop uses the manager's
        // Instance in each of them.
        _crowd.Until(() => _crowd[0].Do(() => WeaponDropManager.IsNetworkReady) && _crowd[1].Do(() => WeaponDropManager.IsNetworkReady));
        // Instance is read inside Do because each client has its own manager. See(i, i) is player
        // i as client i sees it, so each manager serves its local player.
        for (var i = 0; i < _crowd.Count; i++)
            _crowd[i].Do(() => WeaponDropManager.Instance.Player = _crowd.See(i, i)!.Weaponry);
    }

    public void Dispose() => _crowd.Dispose();

    /// <summary>
    /// Gives the player's own view of the weapons. To check what the other client sees, call See
    /// with a different first number, as in See(0, 1) for player 1 seen by client 0.
    /// </summary>
    private WeaponryController Weaponry(int i) => _crowd.See(i, i)!.Weaponry;

    [Fact]
    public void A_better_weapon_is_taken_out_and_the_replaced_one_is_dropped()
    {
        _crowd[0]
            .Do(() =>
            {
                // This USP replaces nothing, so nothing falls to the ground yet.
                Weaponry(0).AddWeaponById(WeaponId.USP);
                // Taking by priority brings the AKR into the hand in place of the USP.
                Weaponry(0).AddWeaponById(WeaponId.AKR, WeaponSetMode.SetAndTakeByPriority);
                Assert.Equal(WeaponId.AKR, Weaponry(0).CurrentWeapon!.WeaponId);
                // The second USP pushes out the first one, which is dropped, but its priority is
                // too low to take the AKR out of the hand.
                Weaponry(0).AddWeaponById(WeaponId.USP, WeaponSetMode.SetAndTakeByPriority);
                Assert.Equal(WeaponId.AKR, Weaponry(0).CurrentWeapon!.WeaponId);
                // OnlySet does not ask for the weapon to be taken out, yet the M4 ends up in the
                // hand because it replaces the AKR that was held there.
                Weaponry(0).AddWeaponById(WeaponId.M4, WeaponSetMode.OnlySet);
                Assert.Equal(WeaponId.M4, Weaponry(0).CurrentWeapon!.WeaponId);
            });
        _crowd.Run(0.5);
        // The order counts in this comparison: the USP was replaced before the AKR, and both
        // clients must list them that way.
        for (var i = 0; i < _crowd.Count; i++)
            Assert.Equal(
                [WeaponId.USP, WeaponId.AKR],
                _crowd[i].Do(() => WeaponDropManager.Instance.Drops.Select(d => d.WeaponId).ToArray())
            );
    }

    [Fact]
    public void A_dropped_weapon_keeps_its_rounds_for_the_next_player()
    {
        _crowd[0]
            .Do(() =>
            {
                // The magazine is set to 7 after the gun is in the hand, so the same number has to
                // turn up in the gun that player 1 takes.
                Weaponry(0).AddWeaponById(WeaponId.AKR);
                ((GunController)Weaponry(0).CurrentWeapon!).Rounds.Magazine = 7;
            });
        ThrowToTheOther();
        // With the AKR gone, the hand falls back to the knife.
        Assert.Equal(WeaponId.Knife, Weaponry(0).CurrentWeapon!.WeaponId);

        WalkOverIt();
        var taken = (GunController)Weaponry(1).GetWeapon(1)!;
        // Taking a gun does not make the taker its owner: OwnerId still holds the number of client
        // 0, and the 7 rounds have come along.
        Assert.Equal((7, _crowd.Number(0)), (taken.Rounds.Magazine, taken.OwnerId));
        _crowd.Run(0.5);
        // Client 0 must also see the AKR on player 1, and the weapon must be gone from the ground
        // on both clients, or it could be seen twice.
        Assert.True(_crowd.See(0, 1)!.Weaponry.HasWeapon(WeaponId.AKR));
        for (var i = 0; i < _crowd.Count; i++)
            Assert.Empty(_crowd[i].Do(() => WeaponDropManager.Instance.Drops));
    }

    [Fact]
    public void A_player_cannot_drop_any_number_of_weapons()
    {
        var drop = new WeaponDropMessage { WeaponId = WeaponId.AKR };
        // A step after each drop spreads the 250 drops over as many frames instead of sending them
        // at once.
        for (var i = 0; i < 250; i++)
        {
            _crowd[1].Do(() => WeaponDropManager.Instance.DropImmediately(drop));
            _crowd.Step();
        }
        _crowd[0].Do(() => WeaponDropManager.Instance.DropImmediately(drop));
        _crowd.Run(0.3);
        // Of 251 drops in all, 31 remain, so 220 are gone, and both clients have to arrive at the
        // same number.
        for (var i = 0; i < _crowd.Count; i++)
            Assert.Equal(31, _crowd[i].Do(() => WeaponDropManager.Instance.Drops.Count));
    }

    [Fact]
    public void Only_the_master_can_place_weapons_and_only_a_few()
    {
        // Client 1 is not the master, so client 0 must ignore its three weapons.
        Place(by: 1, count: 3);
        Assert.Empty(_crowd[0].Do(() => WeaponDropManager.Instance.Drops));
        // The master is held to a limit too. A list of 700 is refused as a whole and not cut down
        // to a permitted length.
        Place(by: 0, count: 700);
        Assert.Empty(_crowd[0].Do(() => WeaponDropManager.Instance.Drops));
        // Three weapons from the master arrive on both clients, which also shows that the two
        // refused calls do not block a later one.
        Place(by: 0, count: 3);
        for (var i = 0; i < _crowd.Count; i++)
            Assert.Equal(3, _crowd[i].Do(() => WeaponDropManager.Instance.Drops.Count()));

        // The six lists run in parallel, one entry per weapon, so all of them get the same length.
        // Their values stay at zero because only the count and the sender matter here.
        void Place(int by, int count)
        {
            _crowd[by]
                .Do(() =>
                    WeaponDropManager.Instance.Generate(
                        new()
                        {
                            WeaponIds = [.. Enumerable.Repeat(WeaponId.USP, count)],
                            Positions = new Vector3[count],
                            Rotations = new Vector3[count],
                            Velocities = new Vector3[count],
                            ReserveAmmoList = new short[count],
                            MagazineAmmoList = new short[count],
                        }
                    )
                );
            _crowd.Run(0.3);
        }
    }

    [Fact]
    public void A_weapon_keeps_the_charm_of_its_first_owner()
    {
        for (var i = 0; i < _crowd.Count; i++)
            _crowd[i]
                .Do(() =>
                {
                    // Each client writes the team into its own player list, so both know the teams
                    // without waiting for the network.
                    foreach (var player in PhotonNetwork.playerList)
                        player.CustomProperties[MatchKeys.Team] = (byte)Team.Tr;
                    _crowd.See(i, i)!.SwitchToFps();
                });
        _crowd[0]
            .Do(() =>
            {
                var properties = new ZenkInventoryItemProperties(new());
                // The charm hangs on the skin as a property that holds the charm's inventory
                // number.
                properties.Properties["charm"] = new((int)InventoryId.CharmFlame);
                var skin = new EquippedSkin(InventoryManager.Instance.GetSkinDefinition((int)InventoryId.AKRTiger), 0, properties);
                // Only client 0 equips this skin, and it does so before the AKR is added. Client 1
                // gets none, so a charm seen there later must have come with the weapon.
                WeaponMaterialManager.Instance.SetEquippedSkins(new EquippedSkins([skin]));
                Weaponry(0).AddWeaponById(WeaponId.AKR);
            });
        Assert.Equal("AKR", CharmedWeapon(0));

        ThrowToTheOther();
        // Once the AKR is thrown, client 0 must have no charm left.
        Assert.Null(_crowd[0].Find<CharmController>());
        WalkOverIt();
        Assert.Equal("AKR", CharmedWeapon(1));
    }

    /// <summary>Throws the weapon to the feet of the other player, who stands three metres to the right.</summary>
    private void ThrowToTheOther()
    {
        // Look is set for one step and cleared before the drop key goes down, so the turn is over
        // when the weapon flies.
        _crowd.Keys(0).Look = new(-60, 90);
        _crowd.Step();
        _crowd.Keys(0).Look = default;
        // The key is down for a single step, which makes it one press and one weapon.
        _crowd.Keys(0).Drop = true;
        _crowd.Step();
        _crowd.Keys(0).Drop = false;
        // Gives the weapon a second to fly and come to rest before anyone walks to it.
        _crowd.Run(1);
    }

    /// <summary>
    /// Turns player 1 the opposite way to the thrower and walks slowly until the AKR is taken.
    /// MoveY is not reset, so the player is still walking when this returns. If player 1 already
    /// had an AKR, the wait would end at once.
    /// </summary>
    private void WalkOverIt()
    {
        _crowd.Keys(1).Look = new(0, -90);
        _crowd.Step();
        _crowd.Keys(1).Look = default;
        _crowd.Keys(1).MoveY = 0.4f;
        _crowd.Until(() => Weaponry(1).HasWeapon(WeaponId.AKR));
    }

    /// <summary>Returns the weapon that has the only charm on this client, once the charm is loaded.</summary>
    private string CharmedWeapon(int viewer)
    {
        _crowd.Until(() => _crowd[viewer].Find<CharmController>() != null);
        // Climbs from the charm to the weapon that carries it, so a charm without a weapon above
        // it makes the test fail here.
        return _crowd[viewer].Do(() => Scenes.FindFirst<CharmController>()!.GetComponentInParents<WeaponController>()!.WeaponId.ToString());
    }

    [Fact]
    public void Players_pick_up_the_nearest_weapon_that_they_can_take()
    {
        // The AKR fills the place that an M4 would need, so an M4 on the ground is offered but not
        // taken by itself.
        _crowd[1].Do(() => Weaponry(1).AddWeaponById(WeaponId.AKR));
        // The rule is set on client 1 only, which is the one that picks up.
        _crowd[1].Do(() => WeaponDropManager.Instance.TakeRule = weapon => weapon != WeaponId.USP);
        Lay(WeaponId.USP, 0.2f);
        Lay(WeaponId.M4, 0.4f);
        _crowd.Run(1.5);
        // Weapons that the match forbids can't be taken and don't hide others.
        Assert.False(Weaponry(1).HasWeapon(WeaponId.USP));
        // The USP at 0.2 metres is nearer but forbidden, so the M4 at 0.4 metres is the one on
        // offer.
        Assert.Equal(WeaponId.M4, _crowd[1].Do(() => Weaponry(1).PickupController.NearbyDropParameters?.Id));

        // As soon as the rule allows it, the USP that already lies there is taken without any key.
        _crowd[1].Do(() => WeaponDropManager.Instance.TakeRule = _ => true);
        _crowd.Run(0.5);
        Assert.True(Weaponry(1).HasWeapon(WeaponId.USP));
        Lay(WeaponId.M4, 0.1f);
        // Frees the place of the USP before another one is laid down, as the player could not take
        // it otherwise.
        _crowd[1].Do(() => Weaponry(1).ClearByWeaponId(WeaponId.USP));
        Lay(WeaponId.USP, 0.6f);
        _crowd.Run(1.5);
        // The M4 at 0.1 metres is nearer than the USP at 0.6, but the AKR still fills its place,
        // so the USP is taken past it.
        Assert.True(Weaponry(1).HasWeapon(WeaponId.USP));

        // Client 0 lays the weapon beside player 1, at the given distance along Z from where
        // client 0 sees that player.
        void Lay(WeaponId weapon, float metres) =>
            _crowd[0]
                .Do(() =>
                    WeaponDropManager.Instance.DropImmediately(
                        new WeaponDropMessage
                        {
                            WeaponId = weapon,
                            DropperViewId = Weaponry(0).ViewId,
                            Position = _crowd.See(0, 1)!.Transform.Position + new Vector3(0, 0.1f, metres),
                        }
                    )
                );
    }

    [Fact]
    public void A_setting_keeps_picked_up_weapons_from_being_taken_out()
    {
        _crowd[1]
            .Do(() =>
            {
                // The settings must exist before Instance is used. They are changed for client 1
                // only, the one that takes the weapon.
                SettingsManager.EnsureCreated();
                GameSettingsManager.Instance.Settings.SwitchWeaponOnPickup = false;
            });
        _crowd[0].Do(() => Weaponry(0).AddWeaponById(WeaponId.AKR));
        ThrowToTheOther();
        WalkOverIt();
        // WalkOverIt returns once player 1 has the AKR, so the knife in the hand shows that the
        // gun was taken but not drawn.
        Assert.Equal(WeaponId.Knife, Weaponry(1).CurrentWeapon!.WeaponId);
    }

    [Fact]
    public void Everybody_sees_an_empty_magazine_fall_out_of_the_gun()
    {
        foreach (var weapon in (WeaponId[])[WeaponId.AKR, WeaponId.USP])
        {
            _crowd[0].Do(() => Weaponry(0).AddWeaponById(weapon));
            _crowd.Run(1.5);
            _crowd[0].Do(() => ((GunController)Weaponry(0).CurrentWeapon!).Rounds.Magazine = 1);
            _crowd.Keys(0).Reload = true;
            _crowd.Step();
            _crowd.Keys(0).Reload = false;
            // Each client must show exactly one magazine, since a second one would keep this wait
            // from ending.
            _crowd.Until(() => Magazines(0) == 1 && Magazines(1) == 1);
            _crowd.Run(1.2);
            // After the fall the magazine has to lie near the ground, at a height between -0.1 and
            // 0.3.
            for (var i = 0; i < 2; i++)
                Assert.InRange(_crowd[i].Do(() => Scenes.FindFirst<MagazineController>()!.Transform.Position.Y), -0.1f, 0.3f);
            _crowd.Run(3);
            // The magazines must be gone before the next gun is tried, because its wait counts
            // from zero again.
            Assert.Equal((0, 0), (Magazines(0), Magazines(1)));
        }

        int Magazines(int i) => _crowd[i].Do(() => Scenes.FindAll<MagazineController>().Length);
    }

    [Fact]
    public void A_weapon_thrown_at_a_wall_does_not_pass_through()
    {
        // The wall is built in both clients because each of them has its own scene and its own
        // copy of the weapon.
        foreach (var i in (int[])[0, 1])
            _crowd[i]
                .Do(() =>
                {
                    var wall = new SceneObject("Wall", typeof(BoxCollider));
                    // With its centre at 0.46 and a depth of 0.2, the wall's near face is at 0.36,
                    // the limit that the weapons are checked against below.
                    wall.Transform.Position = new(0, 1.5f, 0.46f);
                    wall.GetComponent<BoxCollider>()!.Size = new(4, 3, 0.2f);
                });
        foreach (var weapon in (WeaponId[])[WeaponId.AKR, WeaponId.USP])
        {
            _crowd[0].Do(() => Weaponry(0).AddWeaponById(weapon));
            _crowd.Run(1);
            _crowd.Keys(0).Drop = true;
            _crowd.Step();
            _crowd.Keys(0).Drop = false;
            _crowd.Run(0.8);
        }
        Assert.All([0, 1], viewer => Assert.All(Places(viewer), place => Assert.True(place.Z < 0.36f, $"{place}")));

        Vector3[] Places(int viewer) =>
            _crowd[viewer].Do(() => WeaponDropManager.Instance.Drops.Select(drop => drop.CachedTransform.Position).ToArray());
    }

    [Fact]
    public void Dead_players_drop_their_most_expensive_weapon_of_each_type()
    {
        _crowd[0]
            .Do(() =>
            {
                Weaponry(0).AddWeaponById(WeaponId.USP);
                Weaponry(0).AddWeaponById(WeaponId.AKR);
                _crowd.See(0, 0)!.Life.SendDie();
            });
        _crowd.Run(1);
        // The player held a USP and an AKR, and the AKR alone may lie on the ground, on both
        // clients.
        for (var i = 0; i < _crowd.Count; i++)
            Assert.Equal([WeaponId.AKR], _crowd[i].Do(() => WeaponDropManager.Instance.Drops.Select(d => d.WeaponId).ToArray()));
    }
}
