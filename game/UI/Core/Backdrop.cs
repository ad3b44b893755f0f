namespace Korvanth.Vashmere.UI;

/// <summary>Glass over the whole screen. Nobody can make out what moves behind it, so that need not be drawn again and again.</summary>
public sealed class Backdrop : Component
{
    protected override void OnEnabled() => SetStill(true);

    protected override void OnDisabled() => SetStill(false);

    private static void SetStill(bool isStill)
    {
        foreach (var camera in Scenes.FindAll<Camera>())
            camera.IsStill = isStill;
    }
}
