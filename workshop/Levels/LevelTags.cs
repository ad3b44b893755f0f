namespace Korvanth.Workshop.Levels;

/// <summary>The tags by which the game finds the objects of a level.</summary>
public static class LevelTags
{
    public const string CameraDefaultPosition = "CameraDefaultPosition";
    public const string SpectatorCamera = "SpectatorCamera";
    public const string CaptureZone = "CaptureZone";

    public static string OfSurface(object surface) => $"SurfaceType/{surface}";

    public static string OfSound(object ambience) => $"AmbientType/{ambience}";
}
