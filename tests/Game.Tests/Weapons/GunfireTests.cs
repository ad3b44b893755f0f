/*
 * Runs two clients side by side and checks what each of them shows, plays and counts when one
 * player fires at the other. Crowd holds both clients: a test sets the shooter's keys, lets time
 * pass with Run or Step, and reads a client's state, mostly inside that client's Do. AimRifle
 * comes first in the tests that fire through the keys, because it hands out the rifle and turns
 * the shooter. The table test presses no keys and passes hits straight to HitManager until the
 * victim is dead.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Players;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>Two complete clients: a Guard with a rifle, and a Raider three metres to the right.</summary>
public sealed class GunfireTests : IDisposable
{
    /// <summary>
    /// The numbers serve both as the index of a client and as the index of a player, so See(Victim,
    /// Shooter) is the shooter as the victim's client shows him.
    /// </summary>
    private const int Shooter = 0;
    private const int Victim = 1;
    private const int GunsFrom = 11;
    private const int GunsTo = 69;

    /// <summary>
    /// A static field is set before the instance fields, so the crowd below can already use this
    /// list. Both limits are included.
    /// </summary>
    private static readonly WeaponId[] _guns = [.. Enum.GetValues<WeaponId>().Where(id => (int)id is >= GunsFrom and <= GunsTo)];

    private readonly Crowd _crowd = new(
        2,
        prepare: () =>
        {
            // The order matters at the end of this block: the camera has to be cloned before the
            // effects are initialised, because they are given Camera.Main.
            HitManager.Instance.Initialize(friendlyFire: true);
            RagdollManager.Instance.Init(new("Guard", "Harbour"), new("Raider", "Dust"), 1, new RagdollSettings());
            Audio.LoadBank("Weapons");
            Audio.LoadBank("World");
            EngineObject.Clone(Assets.Load<SceneObject>("Camera/MainCamera")!);
            EffectsInitializer.InitializeAll(Camera.Main!);
        },
        weapons: _guns
    );

    public void Dispose() => _crowd.Dispose();

    /// <summary>
    /// The cast throws if the shooter holds something other than a gun on that client, so the rifle
    /// has to have arrived there first.
    /// </summary>
    private GunController Gun(int viewer) => (GunController)_crowd.See(viewer, Shooter)!.Weaponry.CurrentWeapon!;

    private int Health(int viewer) => _crowd[viewer].Do(() => _crowd.See(viewer, Victim)!.Health);

    /// <summary>
    /// Counts over the whole trace of that client, which is not cleared between the steps of a
    /// test.
    /// </summary>
    private int Starts(int listener, string path) =>
        _crowd[listener].Do(() => Audio.Trace.Count(sound => sound.Path == $"event:/Weapons/{path}" && sound.Moment == AudioMoment.Start));

    private void AimRifle()
    {
        _crowd[Shooter]
            .Do(() =>
            {
                var own = _crowd.See(Shooter, Shooter)!;
                own.Weaponry.AddWeaponById(WeaponId.AKR);
                own.SwitchToFps();
            });
        // Turns the shooter by 90 degrees, towards the victim on his right. The 1.5 s that follow
        // let the weapon change finish and reach the other client before a test fires.
        _crowd.Keys(Shooter).Look = new(-8, 90);
        _crowd.Run(1.5);
    }

    [Fact]
    public void The_flash_appears_at_the_muzzle_also_while_the_player_turns()
    {
        AimRifle();
        _crowd.Keys(Shooter).Fire = true;
        // The look is set again before each step, so the player is still turning in the frame in
        // which the flash first appears.
        while (Flash() == null)
        {
            _crowd.Keys(Shooter).Look = new(0, 20);
            _crowd.Step();
        }
        // Both positions are read without a step in between and so belong to the same frame. A
        // flash placed from an older pose would be more than 2 cm away from the muzzle.
        var (flash, muzzle) = _crowd[Shooter].Do(() => (Flash()!.Transform.Position, Gun(Shooter).WeaponMap.GetMuzzle()!.Position));
        Assert.InRange(Vector3.Distance(flash, muzzle), 0, 0.02f);

        ParticleEffect? Flash() =>
            _crowd[Shooter]
                .Do(() => Scenes.FindAll<ParticleEffect>().FirstOrDefault(effect => effect.IsPlaying && effect.Name == "RifleType1Fps"));
    }

    [Fact]
    public void The_shooters_client_decides_hits_and_others_see_and_hear_the_same_shots()
    {
        AimRifle();
        Assert.Equal(WeaponId.AKR, _crowd[Victim].Do(() => Gun(Victim).WeaponId));

        _crowd.Keys(Shooter).Fire = true;
        // The rifle fires 600 rounds a minute, one each 0.1 s. In 0.15 s that makes two shots,
        // which leaves 28 of 30 rounds. The half second after the release gives the other client
        // time to replay them.
        _crowd.Run(0.15);
        _crowd.Keys(Shooter).Fire = false;
        _crowd.Run(0.5);

        Assert.Equal((2, 2), (Gun(Shooter).ShotCount, Gun(Victim).ShotCount));
        Assert.Equal(28, Gun(Victim).Rounds.Magazine);
        // Two shots start one sound, since the sound covers a burst. The shooter's client plays
        // "Shot" and the other client "ShotAround", never both on one client.
        Assert.Equal(
            (1, 0, 0, 1),
            (Starts(Shooter, "AKR/Shot"), Starts(Shooter, "AKR/ShotAround"), Starts(Victim, "AKR/Shot"), Starts(Victim, "AKR/ShotAround"))
        );
        // The range leaves out a dead victim as well as an unhurt one; the next line then compares
        // the two clients.
        Assert.InRange(Health(Shooter), 1, 30);
        Assert.Equal(Health(Shooter), Health(Victim));
    }

    /// <summary>
    /// For each gun: how many hits on the body kill at 10 m, and up to how many metres a hit on the head kills. The victim has a vest and a
    /// helmet.
    /// </summary>
    [Fact]
    public void Guns_kill_as_fast_as_the_balance_table_says()
    {
        (WeaponId Gun, int Hits, int HeadReach)[] table =
        [
            (WeaponId.G22, 7, 0),
            (WeaponId.USP, 6, 0),
            (WeaponId.P350, 5, 0),
            (WeaponId.Tec9, 5, 0),
            (WeaponId.FiveSeven, 5, 0),
            (WeaponId.Deagle, 2, 99),
            (WeaponId.MP7, 7, 0),
            (WeaponId.UMP45, 5, 0),
            (WeaponId.MP5, 7, 0),
            (WeaponId.P90, 6, 0),
            (WeaponId.FabM, 1, 16),
            (WeaponId.SM1014, 2, 14),
            (WeaponId.FAMAS, 5, 0),
            (WeaponId.FnFal, 3, 99),
            (WeaponId.AKR, 4, 99),
            (WeaponId.M4, 4, 19),
            (WeaponId.AKR12, 4, 34),
            (WeaponId.M16, 4, 41),
            (WeaponId.M40, 2, 99),
            (WeaponId.M110, 2, 99),
            (WeaponId.AWM, 1, 99),
        ];
        _crowd[Shooter]
            .Do(() =>
            {
                foreach (var (id, hits, headReach) in table)
                {
                    var gun = (GunParameters)WeaponManager.Instance.GetParameters(id);
                    Assert.Equal((id, hits), (id, HitsToKill(gun, BipedBone.Spine2, 10)));
                    // Counts the metres from 1 upwards until one hit no longer kills. For the M4
                    // that is 19, so at 20 m a second hit is needed; 0 means that a helmet holds
                    // even at 1 m, and 99 that the whole tested range is deadly.
                    var reach = Enumerable.Range(1, 99).TakeWhile(metres => HitsToKill(gun, BipedBone.Head, metres) == 1).Count();
                    Assert.Equal((id, headReach), (id, reach));
                }
            });
    }

    /// <summary>
    /// Returns the number of trigger pulls, not of pellets, that kill a victim with full health,
    /// vest and helmet. It sets these three values itself, so calls do not influence one another.
    /// </summary>
    private int HitsToKill(GunParameters gun, BipedBone bone, float metres)
    {
        var (shooter, victim) = (_crowd.See(Shooter, Shooter)!.Owner!, _crowd.See(Shooter, Victim)!);
        var hitbox = victim.CharacterBiped.GetComponentsInChildren<PlayerHitbox>(inactive: true).First(box => box.Bone == bone);
        var shot = new HitParameters(gun.PenetrationPower, gun.ArmorPenetration, gun.HitRange, gun.Impulse, gun.Damage);
        // The damage is worked out once for the given distance, and the same pellet is then used
        // for each hit.
        var pellet = new BulletHitData
        {
            bone = bone,
            damage = shot.GetDamage(hitbox, Vector3.UnitZ, metres),
            armorPenetration = gun.ArmorPenetration,
        };
        victim.Owner!.SetHealth(100);
        victim.Owner!.SetArmor(100);
        victim.Owner!.SetHelmet(true);
        var hits = 0;
        // Death is checked before each hit, and 50 hits end the loop if the damage never kills. A
        // shotgun puts its pellets into one message, nine for the FabM; Math.Max gives a gun with
        // a bullet count of zero its single bullet.
        for (; !victim.Owner!.IsDead() && hits < 50; hits++)
            HitManager.Instance.ApplyHit(
                shooter,
                victim.Owner!,
                PhotonNetwork.time,
                new NetworkMessage
                {
                    weaponId = gun.Id,
                    hits = [.. Enumerable.Repeat(pellet, Math.Max(1, gun.ShotgunShellParameters.BulletCount))],
                },
                _ => { }
            );
        return hits;
    }
}
