namespace Korvanth.Vashmere.Common;

/// <summary>Shows a background canvas, with optional particles, while its own object is active.</summary>
public sealed class CanvasWithBackground : Component
{
    [Field]
    private Canvas _backgroundCanvas = null!;

    [Field]
    private ParticleEffect? _particleSystem;

    protected override void OnEnabled()
    {
        _backgroundCanvas.SceneObject.SetActive(true);
        if (_particleSystem == null)
            return;
        _particleSystem.Enabled = true;
        _particleSystem.Play();
    }

    protected override void OnDisabled()
    {
        // When a scene ends, the background may be destroyed first.
        if (_backgroundCanvas == null)
            return;
        _backgroundCanvas.SceneObject.SetActive(false);
        if (_particleSystem == null)
            return;
        _particleSystem.Pause();
        _particleSystem.Enabled = false;
    }
}
