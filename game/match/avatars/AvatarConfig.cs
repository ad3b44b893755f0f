namespace Korvanth.Vashmere.Match;

/// <summary>The picture of players who have none of their own.</summary>
public sealed class AvatarConfig : DataAsset
{
    [Field]
    private Texture _emptyAvatar = null!;

    /// <summary>The same for a Raider.</summary>
    [Field]
    private Texture _emptyRaiderAvatar = null!;

    [Field]
    private Color _ground;

    [Field]
    private Color _raiderGround;

    public (Texture Picture, Color Ground) Empty => (_emptyAvatar, _ground);
    public (Texture Picture, Color Ground) EmptyRaider => (_emptyRaiderAvatar, _raiderGround);
}
