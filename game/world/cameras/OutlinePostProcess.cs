namespace Korvanth.Vashmere.Cameras;

/// <summary>Outlines through walls, on the camera of somebody who only watches. Off until it is switched on.</summary>
public sealed class OutlinePostProcess : Component
{
    private OutlineEffect _effect = null!;

    /// <summary>What is outlined, each in its own colour.</summary>
    public List<Renderer> Renderers => _effect.Renderers;

    protected override void OnCreated()
    {
        _effect = GetOrAdd<OutlineEffect>();
        SetEnabled(false);
    }

    public void SetEnabled(bool isEnabled) => _effect.Enabled = isEnabled;
}
