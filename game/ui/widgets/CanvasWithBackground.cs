namespace Korvanth.Vashmere.Common;

/// <summary>Has a second canvas behind its own, perhaps with something flying on it, that comes and goes with it.</summary>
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
        // At the end of a scene it may have gone first.
        if (_backgroundCanvas == null)
            return;
        _backgroundCanvas.SceneObject.SetActive(false);
        if (_particleSystem == null)
            return;
        _particleSystem.Pause();
        _particleSystem.Enabled = false;
    }
}
