/*
 * Spawns ragdolls through the shared RagdollManager and checks which ones stay active. The
 * constructor sets up a camera before it initialises the manager, because visibility decides
 * whether a ragdoll is simulated. Fall then lends the pose of the one Yard player to any player
 * number, so several deaths need only one body.
 */
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Occlusion.Dynamic;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Tests.Players;

/// <summary>Players die in front of a camera, as in a match.</summary>
public sealed class RagdollTests : IDisposable
{
    private readonly Yard _yard = new();

    public RagdollTests()
    {
        var eye = new SceneObject("Eye", typeof(Camera), typeof(OcclusionCamera)).Transform;
        // Without a rotation the camera looks along positive Z: the origin is in view, and z = -20
        // lies behind it.
        eye.Position = new(0, 2, -6);
        RagdollManager.Instance.Init(new("Guard", "Harbour"), new("Raider", "Dust"), 1, new RagdollSettings());
    }

    public void Dispose() => _yard.Dispose();

    private void Fall(int player, Vector3 at)
    {
        _yard.Place(at, 0);
        // A frame passes after the move, so that the body is up to date at its new place when
        // Spawn takes its pose.
        _yard.Frame();
        var shot = new NetworkMessage { direction = Vector3.UnitZ, hits = [new BulletHitData { bone = BipedBone.Neck, impulse = 20 }] };
        RagdollManager.Instance.Spawn(new RagdollSpawnInfo(player, "Ct_Harbour", _yard.Player.CharacterBiped, Vector3.Zero), shot, null);
    }

    [Fact]
    public void Only_visible_ragdolls_are_simulated_and_only_for_three_seconds()
    {
        Fall(1, Vector3.Zero);
        Fall(2, new(0, 0, -20));
        Assert.Equal([1], RagdollManager.Instance.ActiveRagdolls.Select(ragdoll => ragdoll.PlayerId));
        // The reference is kept because GetRagdoll returns null after the end, while the hidden
        // body still has to be checked.
        var body = RagdollManager.Instance.GetRagdoll(1)!;
        _yard.Go(2.8f);
        Assert.InRange(body.Biped.Head!.Position.Y, 0, 0.4f);
        Assert.True(body.LodGroup.IsVisible);
        // 2.8 + 0.4 = 3.2 seconds, just past the limit of three.
        _yard.Go(0.4f);
        Assert.Null(RagdollManager.Instance.GetRagdoll(1));
        Assert.False(body.LodGroup.IsVisible);
    }

    [Fact]
    public void Each_player_has_one_ragdoll_and_their_number_is_limited()
    {
        Fall(1, new(-1, 0, 0));
        Fall(1, new(1, 0, 0));
        // The hip near x = 1 shows that the second fall replaced the first one at x = -1.
        Assert.Equal(1, RagdollManager.Instance.GetRagdoll(1)!.Biped.Hip!.Position.X, 0.2f);
        for (var player = 2; player < 6; player++)
            Fall(player, new(player - 3, 0, 1));
        Assert.Equal(3, RagdollManager.Instance.ActiveRagdolls.Count);
    }
}
