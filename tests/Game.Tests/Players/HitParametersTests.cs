/*
 * Checks the damage of a shot by body part and distance, with the values loaded from an asset so
 * that the parsing of Damage is covered too.
 */
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Weapons;

namespace Korvanth.Vashmere.Tests.Players;

public sealed class HitParametersTests
{
    /// <summary>
    /// Exists so that the asset can hold a Damage; the Shooter element below becomes this
    /// component.
    /// </summary>
    private sealed class Shooter : Component
    {
        public Damage Damage = new();
    }

    /// <summary>
    /// The multiplier falls from 1 to .5 over a distance of 100. Spine2 at 50 gives 40 * 0.75 = 30;
    /// Hip at 250 stays at the end of the curve, 50 * .5 = 25.
    /// </summary>
    [Theory]
    [InlineData(BipedBone.Head, 0, 100)]
    [InlineData(BipedBone.RightHand, 0, 40)]
    [InlineData(BipedBone.Spine2, 50, 30)]
    [InlineData(BipedBone.Hip, 250, 25)]
    [InlineData(BipedBone.LeftFoot, 0, 31)]
    public void Damage_depends_on_the_part_of_the_body_and_the_distance(BipedBone bone, float distance, int expected)
    {
        using var client = new Client(
            null,
            (
                "Test/Duel",
                """
                <Object Name="Duel">
                  <Shooter>
                    <Damage _headDamage="100" _chestAndArmsDamage="40" _stomachDamage="50" _legsDamage="31" _distanceDamageMult="0:1 1:.5"/>
                  </Shooter>
                </Object>
                """
            )
        );
        var duel = EngineObject.Clone(Assets.Load<SceneObject>("Test/Duel")!);
        var shot = new HitParameters(1, 0.5f, 100, 3, duel.GetComponent<Shooter>()!.Damage);
        var hitbox = duel.AddComponent<PlayerHitbox>();
        hitbox.Configure(new HitboxConfig { bone = bone }, 0, 0);
        Assert.Equal(expected, shot.GetDamage(hitbox, Vector3.UnitZ, distance));
    }
}
