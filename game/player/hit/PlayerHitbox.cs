namespace Korvanth.Vashmere.Player;

/// <summary>The part of a body that moves with one bone and can be hit.</summary>
public sealed class PlayerHitbox : Component
{
    [Field]
    private BipedBone _bone;

    public BipedBone Bone => _bone;
}
