namespace Korvanth.Vashmere.Match;

/// <summary>All screens of a match hang below this object.</summary>
public sealed class GameHudContainer : Component
{
    private static readonly PerApp<GameHudContainer?> _instance = new();

    /// <summary>None outside of matches.</summary>
    public static GameHudContainer? Instance => _instance.Value;

    public void Init() => _instance.Value = this;

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
    }
}
