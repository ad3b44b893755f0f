namespace Korvanth.Vashmere.Cameras;

/// <summary>Draws outlines of players through walls for spectators. It is off by default.</summary>
public sealed class OutlinePostProcess : Component
{
    private OutlineEffect _effect = null!;

    /// <summary>The outlined renderers, each with its own colour.</summary>
    public List<Renderer> Renderers => _effect.Renderers;

    protected override void OnCreated()
    {
        _effect = GetOrAdd<OutlineEffect>();
        SetEnabled(false);
    }

    public void SetEnabled(bool isEnabled) => _effect.Enabled = isEnabled;
}
