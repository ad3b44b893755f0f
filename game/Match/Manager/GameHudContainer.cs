namespace Korvanth.Vashmere.Match;

/// <summary>The parent of all screens of a match.</summary>
public sealed class GameHudContainer : Component
{
    private static readonly PerApp<GameHudContainer?> _instance = new();

    /// <summary>The current instance, or null outside of matches.</summary>
    public static GameHudContainer? Instance => _instance.Value;

    public void Init() => _instance.Value = this;

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(_instance.Value, this))
            _instance.Value = null;
    }
}
