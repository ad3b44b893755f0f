using Korvanth.Workshop.Levels;

namespace Korvanth.Vashmere.Core;

/// <summary>The tags by which code finds objects in a scene. Tags for surface materials are in <see cref="Player.SurfaceTypes"/>.</summary>
public static class Tags
{
    public const string PlayerHitTrigger = "PlayerHitTrigger";
    public const string BipedMap = "BipedMap";
    public const string CameraDefaultPosition = LevelTags.CameraDefaultPosition;
    public const string SpectatorCamera = LevelTags.SpectatorCamera;
    public const string CaptureZone = LevelTags.CaptureZone;
}
