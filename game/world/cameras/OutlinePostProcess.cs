namespace Korvanth.Vashmere.Cameras;

/// <summary>Draws outlines through walls for spectators. Disabled at first.</summary>
public sealed class OutlinePostProcess : Component
{
    private OutlineEffect _effect = null!;

    /// <summary>The renderers to outline, each in its own colour.</summary>
    public List<Renderer> Renderers => _effect.Renderers;

    protected override void OnCreated()
    {
        _effect = GetOrAdd<OutlineEffect>();
        SetEnabled(false);
    }

    public void SetEnabled(bool isEnabled) => _effect.Enabled = isEnabled;
}
