using Korvanth.Vashmere.Level;

namespace Korvanth.Vashmere.Settings;

/// <summary>Shows a picture of a map behind the crosshair editors. It is loaded only when it becomes visible, because it is large.</summary>
public sealed class TryOutPicture : Component
{
    [Field]
    private RawImage _image = null!;

    [Field]
    private LevelDefinition _level = null!;

    protected override void OnEnabled() => _image.Texture = _level.FullScreenImage;
}
