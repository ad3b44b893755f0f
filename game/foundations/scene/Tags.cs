namespace Korvanth.Vashmere.Core;

/// <summary>Objects of a scene that code finds by their tag. What things are made of is tagged by <see cref="Player.SurfaceTypes"/>.</summary>
public static class Tags
{
    public const string PlayerHitTrigger = "PlayerHitTrigger";
    public const string BipedMap = "BipedMap";
    public const string CameraDefaultPosition = "CameraDefaultPosition";
    public const string SpectatorCamera = "SpectatorCamera";
    public const string CaptureZone = "CaptureZone";
}
