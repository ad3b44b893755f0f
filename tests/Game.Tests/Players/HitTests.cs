/*
 * Fires real shots through the input of one client and compares what both clients then know about
 * the victim. The constructor sets the teams and hands over a rifle, Shoot aims and pulls the
 * trigger for one frame, and EverybodySees reads health and armour from the player list on both
 * sides. The victim starts with 99 health and 1 armour, as Crowd spawns it. Other tests skip the
 * trigger and send hit reports directly, to check which ones are accepted.
 */
using Korvanth.Rooms.Match;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Players;

/// <summary>Two complete clients: one player shoots the other.</summary>
public sealed class HitTests : IDisposable
{
    private const int Shooter = 0;
    private const int Victim = 1;

    private readonly Crowd _crowd = new(
        2,
        prepare: () =>
        {
            HitManager.Instance.Initialize(friendlyFire: false);
            // Ragdolls are not released by themselves, so they can still be measured seconds after
            // the death.
            RagdollManager.Instance.Init(new("Guard", "Harbour"), new("Raider", "Dust"), 1, new RagdollSettings { AutoRelease = false });
            // The camera looks at the middle between the players, so the ragdoll counts as visible
            // when a test checks its LodGroup.
            var eye = new SceneObject("Eye", typeof(Camera), typeof(OcclusionCamera)).Transform;
            eye.Position = new(1.5f, 3, -8);
            eye.LookAt(new(1.5f, 1, 0));
        },
        weapons: [WeaponId.AKR, WeaponId.GrenadeHE]
    );

    public HitTests()
    {
        TakeSides(Team.Ct, Team.Tr);
        _crowd[Shooter]
            .Do(() =>
            {
                var shooter = _crowd.See(Shooter, Shooter)!;
                shooter.Weaponry.AddWeapon(WeaponManager.Instance.CreateWeapon(WeaponId.AKR, shooter.OwnerActorId, InventoryId.None));
            });
        _crowd.Run(1.5);
    }

    public void Dispose() => _crowd.Dispose();

    private void TakeSides(Team shooter, Team victim)
    {
        // The team is written into the copy of the player list that each client holds, so it has
        // to be done on both.
        foreach (var viewer in (int[])[Shooter, Victim])
            _crowd[viewer]
                .Do(() =>
                {
                    foreach (var player in PhotonNetwork.playerList)
                        player.CustomProperties[MatchKeys.Team] = (byte)(player.actorID == _crowd.Number(Shooter) ? shooter : victim);
                });
    }

    /// <summary>Aims at a part of the other player's body and shoots once.</summary>
    private void Shoot(BipedBone bone)
    {
        var (keys, shooter, victim) = (_crowd.Keys(Shooter), _crowd.See(Shooter, Shooter)!, _crowd.See(Shooter, Victim)!);
        keys.Look = _crowd[Shooter]
            .Do(() =>
            {
                var eye = shooter.MainCameraHolder;
                var now = Maths.EulerAngles(eye.Rotation);
                var wanted = Maths.EulerAngles(Maths.LookRotation(victim.CharacterBiped.GetBone(bone)!.Position - eye.Position));
                // Look is a change, not a direction. Pitch counts the other way round: from 10 to
                // a wanted 25 it is -15, while yaw from 350 to 10 is +20.
                return new Vector2(Maths.DeltaAngle(wanted.X, now.X), Maths.DeltaAngle(now.Y, wanted.Y));
            });
        // The turn is applied in the first frame; only afterwards may the trigger be pulled.
        _crowd.Run(0.1);
        keys.Fire = true;
        _crowd.Step();
        // Fire stays pressed until it is cleared, so it is released after one frame to get a
        // single shot.
        keys.Fire = false;
        _crowd.Run(0.6);
    }

    private void EverybodySees(int health, int armor)
    {
        foreach (var viewer in (int[])[Shooter, Victim])
            _crowd[viewer]
                .Do(() =>
                {
                    var victim = PhotonNetwork.playerList.Single(p => p.actorID == _crowd.Number(Victim));
                    // The viewer is part of the comparison only so that a failure names the
                    // client.
                    Assert.Equal((viewer, health, armor), (viewer, victim.GetHealth(), victim.GetArmor()));
                });
    }

    [Fact]
    public void All_clients_agree_on_damage_through_walls_and_armour_and_on_death()
    {
        var rifle = _crowd[Shooter].Do(() => (GunParameters)WeaponManager.Instance.GetParameters(WeaponId.AKR));
        // The victim begins with 99 health and no helmet.
        _crowd[Victim].Do(() => _crowd.See(Victim, Victim)!.Life.SendSetArmor(50, false));
        _crowd.Run(0.3);
        // Armour does not cover the legs: the full damage goes to health and the 50 remain.
        var (health, armor) = (99 - rifle.Damage.LegsDamage, 50);
        Shoot(BipedBone.LeftCalf);
        EverybodySees(health, armor);

        // The board only exists on the shooter's client. If both still agree, the victim's client
        // has taken over the shooter's result.
        var board = _crowd[Shooter].Do(() => Board(SurfaceType.Wood, thick: 0.02f));
        // The board costs 10 of the penetration power. With a power of 50, 0.8 is left, so 40
        // damage becomes 32; with an armour penetration of 75, a quarter of that, 8, goes to
        // armour and 24 to health. Damage is cut to a whole number before the armour's share is
        // taken, and the order matters for the rounding.
        var left = (rifle.PenetrationPower - 10f) / rifle.PenetrationPower;
        var damage = (int)(rifle.Damage.ChestAndArmsDamage * left);
        var absorbed = (int)((100 - rifle.ArmorPenetration) * damage / 100);
        (health, armor) = (health - damage + absorbed, armor - absorbed);
        Shoot(BipedBone.Spine2);
        EverybodySees(health, armor);
        // Without the board, the next shot arrives with full power.
        _crowd[Shooter].Do(() => board.SetActive(false));

        Shoot(BipedBone.Head);
        // Without a helmet the armour is left out of a head shot. The expected health is not cut
        // off at zero.
        EverybodySees(health - rifle.Damage.HeadDamage, armor);
        foreach (var viewer in (int[])[Shooter, Victim])
            _crowd[viewer]
                .Do(() =>
                {
                    Assert.Null(PlayerManager.Instance.GetPlayerByActorId(_crowd.Number(Victim)));
                    var lying = RagdollManager.Instance.GetRagdoll(_crowd.Number(Victim));
                    Assert.NotNull(lying);
                    Assert.True(lying.LodGroup.IsVisible);
                });
        _crowd.Run(3);
        // A lazy query, so the positions are read again at each use. Nothing steps in between, so
        // they stay the same.
        var places = ((int[])[Shooter, Victim]).Select(viewer =>
            _crowd[viewer].Do(() => RagdollManager.Instance.GetRagdoll(_crowd.Number(Victim))!.Biped.Hip!.Position)
        );
        Assert.All(places, hip => Assert.InRange(hip.Y, 0.02f, 0.4f));
        Assert.InRange(Vector3.Distance(places.First(), places.Last()), 0, 1);
    }

    /// <summary>
    /// 300 damage kills at any health, so only the bone can make a difference: a finger, and a
    /// number outside the named bones.
    /// </summary>
    [Theory]
    [InlineData(BipedBone.LeftThumb0)]
    [InlineData((BipedBone)99)]
    public void A_fatal_hit_on_a_bone_without_a_body_also_starts_the_ragdoll(BipedBone bone)
    {
        _crowd[Shooter]
            .Do(() =>
                _crowd
                    .See(Shooter, Victim)!
                    .Hit.ApplyShot(
                        new NetworkMessage
                        {
                            weaponId = WeaponId.AKR,
                            direction = Vector3.UnitX,
                            hits = [new BulletHitData { bone = bone, damage = 300 }],
                        },
                        _crowd.See(Shooter, Shooter)!.Hit
                    )
            );
        _crowd.Run(0.5);
        foreach (var viewer in (int[])[Shooter, Victim])
            _crowd[viewer]
                .Do(() =>
                {
                    Assert.Null(PlayerManager.Instance.GetPlayerByActorId(_crowd.Number(Victim)));
                    Assert.NotNull(RagdollManager.Instance.GetRagdoll(_crowd.Number(Victim)));
                });
    }

    [Fact]
    public void Late_joiners_know_the_health_of_everybody()
    {
        Shoot(BipedBone.LeftCalf);
        var health = _crowd[Victim].Do(() => _crowd.See(Victim, Victim)!.Health);
        // The victim has to be hurt but alive, otherwise the comparison at the end would prove
        // nothing.
        Assert.InRange(health, 1, 98);
        // Hits in another player's name are never accepted.
        _crowd[Victim]
            .Do(() => _crowd.See(Victim, Victim)!.Hit.SendHit(Report(WeaponId.Knife), _crowd.See(Victim, Shooter)!.Owner!, 0, 0));
        _crowd.Run(0.3);
        // The health was read before the false report, and the shooter then drops out and rejoins.
        // Had the report counted, the last check would be off.
        _crowd.PullCable(Shooter);
        _crowd.Until(() => _crowd[Shooter].Do(() => !PhotonNetwork.connected));
        Assert.True(_crowd[Shooter].Do(PhotonNetwork.ReconnectAndRejoin));
        _crowd.Until(() => _crowd[Shooter].Do(() => PhotonNetwork.inRoom));
        _crowd.Run(1);
        Assert.Equal(health, _crowd[Shooter].Do(() => _crowd.See(Shooter, Victim)!.Health));
    }

    /// <summary>The shooter's client still sees the victim where they were.</summary>
    [Fact]
    public void Shots_without_a_connection_hit_nobody_when_it_is_back()
    {
        // The shot is about 2.8 seconds old when the line returns, and is dropped.
        ShootWithoutConnection(before: 0, after: 2.2);
        // This shot is only about 0.6 seconds old, but the line had already been dead for 2.2
        // seconds when it was aimed, so it is dropped as well.
        ShootWithoutConnection(before: 2.2, after: 0);
        EverybodySees(99, 1);
        // Over a slow connection, a message that was lost takes as long.
        ShootWithoutConnection(before: 0, after: 0.7);
        Assert.InRange(_crowd[Victim].Do(() => _crowd.See(Victim, Victim)!.Health), 1, 98);

        void ShootWithoutConnection(double before, double after)
        {
            var line = _crowd[Shooter].Do(() => PhotonNetwork.Client);
            Bench.PullCable(line);
            _crowd.Run(before);
            Shoot(BipedBone.Hip);
            _crowd.Run(after);
            Bench.PlugIn(line);
            _crowd.Run(0.5);
        }
    }

    [Fact]
    public void Players_cannot_shoot_for_others_or_hurt_their_own_team()
    {
        var told = 0;
        _crowd[Victim]
            .Do(() =>
            {
                var (himself, other) = (_crowd.See(Victim, Victim)!, _crowd.See(Victim, Shooter)!);
                // Of these three reports only the second is accepted. A knife hit can't be
                // reported by its victim, and the third one is about a player that this client
                // does not own.
                himself.Hit.SendHit(Report(WeaponId.Knife), other.Owner!, 0, 0);
                himself.Hit.SendHit(Report(WeaponId.GrenadeHE), other.Owner!, 0, 0);
                other.Hit.SendHit(Report(WeaponId.GrenadeHE), other.Owner!, 0, 0);
                // Added after the sending but still in time, because the hits only arrive while
                // the crowd runs.
                HitManager.Instance.AddListener(new Ear(() => told++));
            });
        _crowd.Run(0.3);
        // The client of the victim reports the damage of a grenade, in the thrower's name. The victim had 1 armour.
        EverybodySees(90, 0);

        // Both are now on one side and friendly fire is off, so the shot changes nothing and the
        // listener hears nothing more.
        TakeSides(Team.Ct, Team.Ct);
        Shoot(BipedBone.Spine2);
        EverybodySees(90, 0);
        Assert.Equal(1, told);
    }

    /// <summary>A board between the two players.</summary>
    private static SceneObject Board(SurfaceType surface, float thick)
    {
        var board = new SceneObject("Board", typeof(BoxCollider)) { Layer = Layers.BulletLayer, Tag = SurfaceTypes.GetTag(surface) };
        // The players stand at x = 0 and x = 3, so 1.5 is halfway and the thickness lies along the
        // shot. The tag tells the bullet which surface it meets.
        board.Transform.Position = new(1.5f, 1, 0);
        board.GetComponent<BoxCollider>()!.Size = new(thick, 2, 2);
        return board;
    }

    private static NetworkMessage Report(WeaponId weapon) =>
        new() { weaponId = weapon, hits = [new BulletHitData { bone = BipedBone.Hip, damage = 10 }] };

    /// <summary>
    /// Also reacts to suicides, so a hit that was reported as one would raise the count too.
    /// </summary>
    private sealed class Ear(Action hear) : IHitEventListener
    {
        public void OnHitEvent(HitEvent hit) => hear();

        public void OnSuicideEvent(PhotonPlayer player) => hear();
    }
}
