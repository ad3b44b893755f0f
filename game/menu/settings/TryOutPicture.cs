using Korvanth.Vashmere.Level;

namespace Korvanth.Vashmere.Settings;

/// <summary>Shows a map behind what the player tries out. The picture is large, so it comes only when somebody looks.</summary>
public sealed class TryOutPicture : Component
{
    [Field]
    private RawImage _image = null!;

    [Field]
    private LevelDefinition _level = null!;

    protected override void OnEnabled() => _image.Texture = _level.FullScreenImage;
}
