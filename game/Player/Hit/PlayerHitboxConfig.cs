namespace Korvanth.Vashmere.Player;

/// <summary>The hitboxes of a character.</summary>
public sealed class PlayerHitboxConfig : DataAsset
{
    public List<HitboxConfig> hitboxes = [];

    /// <summary>The capsule around the whole player, which rays hit first.</summary>
    public HitboxConfig trigger = new();
    public int layer;
}
