namespace Korvanth.Vashmere.Match;

/// <summary>What is shown of players who have no picture.</summary>
public sealed class AvatarConfig : DataAsset
{
    [Field]
    private Texture _emptyAvatar = null!;

    public Texture EmptyAvatar => _emptyAvatar;
}
