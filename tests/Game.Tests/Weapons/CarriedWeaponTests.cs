/*
 * Checks that the second client shows the weapons of the first one correctly: the model and skin,
 * the animation and sound of drawing, and the strokes of a knife. Each test changes something on
 * client 0, runs the room until the change has arrived, and then reads the copy of the player on
 * client 1. What depends on the current client, such as creating a weapon or reading the sounds,
 * runs inside Do.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Players;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Weapons;

/// <summary>The weapons of a player as another client shows them.</summary>
public sealed class CarriedWeaponTests
{
    [Fact]
    public void Others_see_the_same_weapon_in_the_same_skin()
    {
        using var crowd = new Crowd(2, weapons: WeaponId.KnifeKarambit);
        crowd[0]
            .Do(() =>
            {
                var owner = crowd.See(0, 0)!.OwnerActorId;
                var karambit = WeaponManager.Instance.CreateWeapon(WeaponId.KnifeKarambit, owner, InventoryId.KarambitGold);
                crowd.See(0, 0)!.Weaponry.AddWeapon(karambit);
            });
        // Taken before the room runs on, while the other client still shows the weapon without a
        // skin.
        var bare = crowd[1].Do(() => LookOf(crowd.See(1, 0)!.Weaponry.CurrentWeapon!));
        crowd.Until(() => crowd.See(1, 0)!.Weaponry.CurrentWeapon!.WeaponId == WeaponId.KnifeKarambit);

        var seen = crowd.See(1, 0)!.Weaponry;
        Assert.Equal((InventoryId.KarambitGold, crowd.Number(0)), (seen.CurrentWeapon!.SkinId, seen.CurrentWeapon.OwnerId));
        // The weapon without a skin returned to its pool.
        Assert.Single(seen.GetWeapons());
        // The weapon can arrive before its skin is applied, so the material is waited for
        // separately.
        crowd.Until(() => crowd[1].Do(() => LookOf(seen.CurrentWeapon).Name == "KarambitGold_Diffuse"));
        Assert.NotEqual(bare, LookOf(seen.CurrentWeapon));
    }

    [Fact]
    public void Others_see_and_hear_a_weapon_being_taken_out()
    {
        // All weapons up to the bomb in the order of the enum, except the plain knife.
        WeaponId[] weapons = [.. Enum.GetValues<WeaponId>().Where(id => id <= WeaponId.Bomb && id != WeaponId.Knife)];
        using var crowd = new Crowd(2, links: null, PrepareToHear, weapons);
        crowd.Run(1);
        foreach (var id in weapons)
        {
            crowd[0]
                .Do(() => crowd.See(0, 0)!.Weaponry.AddWeapon(WeaponManager.Instance.CreateWeapon(id, crowd.Number(0), InventoryId.None)));
            crowd.Until(() => crowd.See(1, 0)!.Weaponry.CurrentWeapon!.WeaponId == id);
            crowd.Run(0.2);
            // Asked for only after the wait, because the weapon is replaced with each round of the
            // loop.
            var weapon = crowd.See(1, 0)!.Weaponry.CurrentWeapon!;
            Assert.True(crowd.See(1, 0)!.Mecanim.IsTakingWeapon(weapon.AnimationName), $"{id} is not drawn.");
            // The newest sound that was started on the listening client. Last throws if there was
            // none.
            var heard = crowd[1].Do(() => Audio.Trace.Last(t => t.Moment == AudioMoment.Start).Path);
            // Grenades and the bomb share one sound under Gear, while each other weapon has its
            // own under its name.
            Assert.Equal($"event:/{(id.IsGrenade() || id == WeaponId.Bomb ? "Gear" : $"Weapons/{id}")}/DrawAround", heard);
        }
    }

    private static void PrepareToHear()
    {
        Audio.LoadBank("Weapons");
        Audio.LoadBank("World");
        EngineObject.Clone(Assets.Load<SceneObject>("Camera/MainCamera")!);
    }

    [Fact]
    public void A_knife_has_a_fixed_rate_of_attacks_and_others_see_them()
    {
        using var crowd = new Crowd(2);
        var knife = (KnifeController)crowd.See(0, 0)!.Weaponry.CurrentWeapon!;
        crowd[0].Do(() => crowd.See(0, 0)!.AttachMainCamera(new SceneObject("Eye").AddComponent<Camera>()));
        // MaxValue stands for no stroke, so the first frame of a stroke is always lower than it.
        var (strokes, last) = (0, float.MaxValue);
        crowd.Keys(0).Fire = true;
        // 180 frames, which make three seconds at 60 frames a second.
        for (var frame = 0; frame < 60 * 3; frame++)
        {
            crowd.Step();
            var time = IsCutting(crowd.See(0, 0)!) ? StateTime(crowd.See(0, 0)!) : float.MaxValue;
            // The time of a state grows while it plays, so a drop means that a new stroke began,
            // even when one follows the other without a pause. For the times 0.1, 0.2, 0.05 it
            // counts two.
            strokes += time < last ? 1 : 0;
            last = time;
        }
        // The first stroke comes at once and the others after each full interval: with 0.7
        // seconds, 3 / 0.7 is cut to 4, plus one makes 5.
        Assert.Equal((int)(3 / knife.Parameters.HitInterval) + 1, strokes);
        crowd.Until(() => IsCutting(crowd.See(1, 0)!));
    }

    /// <summary>
    /// Either of the two strokes counts, as the knife may play one or the other.
    /// </summary>
    private static bool IsCutting(PlayerController player) =>
        player.Mecanim.Animator.GetState(1).IsName("Hit1_Knife") || player.Mecanim.Animator.GetState(1).IsName("Hit2_Knife");

    private static float StateTime(PlayerController player) => player.Mecanim.Animator.GetState(1).Time;

    private static Material LookOf(WeaponController weapon) => weapon.LodGroup.GetRenderers()[0].Material!;
}
