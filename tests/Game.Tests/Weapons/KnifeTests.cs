/*
 * Checks with two clients that a knife does 190 damage from behind and 44 from the front. The
 * attacker walks up to the victim, stands still for half a second and presses fire for one step.
 * The damage is read from the hit event on the victim's client, so the way between the clients is
 * covered too.
 */
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Tests.Players;

namespace Korvanth.Vashmere.Tests.Weapons;

public sealed class KnifeTests
{
    /// <summary>
    /// The attacker looks to 90. A victim that also looks to 90 turns his back on him, while one
    /// that looks to -90 faces him.
    /// </summary>
    [Theory]
    [InlineData(90, 190)]
    [InlineData(-90, 44)]
    public void A_knife_does_more_damage_from_behind(float victimLooksTo, int damage)
    {
        using var crowd = new Crowd(
            2,
            prepare: () =>
            {
                HitManager.Instance.Initialize(friendlyFire: true);
                RagdollManager.Instance.Init(new("Guard", "Harbour"), new("Raider", "Dust"), 1, new RagdollSettings());
                _ = new SceneObject("Eye", typeof(Camera), typeof(OcclusionCamera));
            }
        );
        crowd[0].Do(() => crowd.See(0, 0)!.AttachMainCamera(Scenes.FindFirst<Camera>()!));
        (crowd.Keys(0).Look, crowd.Keys(1).Look) = (new(-23, 90), new(0, victimLooksTo));
        crowd.Step();
        crowd.Keys(0).MoveY = 1;
        crowd.Until(() => Vector3.Distance(crowd.See(0, 0)!.Transform.Position, crowd.See(0, 1)!.Transform.Position) < 1);
        crowd.Keys(0).MoveY = 0;
        crowd.Run(0.5);

        var found = new List<int>();
        // The listener is added on the victim's client before the stab. Comparing the whole list
        // also fails if the same stab is reported twice.
        crowd[1].Do(() => HitManager.Instance.AddListener(new Ear(found)));
        crowd.Keys(0).Fire = true;
        crowd.Step();
        crowd.Keys(0).Fire = false;
        crowd.Run(0.5);
        Assert.Equal([damage], found);
    }

    private sealed class Ear(List<int> found) : IHitEventListener
    {
        public void OnHitEvent(HitEvent hit) => found.Add(hit.HitData.GetFirst().damage);

        public void OnSuicideEvent(PhotonPlayer player) { }
    }
}
