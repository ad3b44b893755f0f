namespace Korvanth.Vashmere.Match;

/// <summary>The default avatars for players without a picture.</summary>
public sealed class AvatarConfig : DataAsset
{
    [Field]
    private Texture _emptyAvatar = null!;

    /// <summary>The default avatar of a Raider.</summary>
    [Field]
    private Texture _emptyRaiderAvatar = null!;

    [Field]
    private Color _ground;

    [Field]
    private Color _raiderGround;

    public (Texture Picture, Color Ground) Empty => (_emptyAvatar, _ground);
    public (Texture Picture, Color Ground) EmptyRaider => (_emptyRaiderAvatar, _raiderGround);
}
