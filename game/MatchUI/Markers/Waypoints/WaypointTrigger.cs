namespace Korvanth.Vashmere.Markers;

/// <summary>
/// Guides the player to a place or a moving object. When that is out of view, the marker becomes an arrow near the centre.
/// </summary>
public sealed class WaypointTrigger : MarkerTrigger
{
    private static readonly Vector3 _height = new(0, 0.5f, 0);

    private Transform? _followTarget;

    /// <summary>Whether it is also visible near its place while that is out of view.</summary>
    public bool ShowWhenNear { get; set; }

    /// <summary>The distance at which it disappears, in metres.</summary>
    public float HideDistance { get; set; }

    /// <summary>The caption, or null for none.</summary>
    public string? Text { get; set; }
    public string Symbol { get; set; } = "";
    public Color Color { get; set; } = Color.White;
    public Color TextColor { get; set; } = Color.White;
    public bool IsFollowing => _followTarget != null;

    /// <param name="hideDistance">In metres.</param>
    public static WaypointTrigger Create(Color color, float hideDistance, string symbol = "!")
    {
        var trigger = Create();
        (trigger.Color, trigger.HideDistance, trigger.Symbol) = (color, hideDistance, symbol);
        return trigger;
    }

    /// <summary>Creates a waypoint. It is hidden at first.</summary>
    public static WaypointTrigger Create()
    {
        var point = new SceneObject(nameof(WaypointTrigger));
        var trigger = point.AddComponent<WaypointTrigger>();
        var occlusion = point.AddComponent<WaypointOcclusionController>();
        trigger.OnPreInitialize();
        occlusion.Init();
        occlusion.EnableOcclusion(now: true);
        if (!MarkerControls.IsReady)
            throw new InvalidOperationException("MarkerControls not initialized");
        MarkerControls.Instance!.Register(trigger);
        trigger.Hide();
        return trigger;
    }

    protected override void OnDestroyed()
    {
        if (MarkerControls.IsReady)
            MarkerControls.Instance!.Unregister(this);
    }

    public void Show() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    public void SetPosition(Vector3 position)
    {
        Show();
        if (Transform.Position == position)
            return;
        _followTarget = null;
        Transform.Position = position;
    }

    public void Follow(Transform target)
    {
        Show();
        _followTarget = target;
    }

    protected override void OnFrame()
    {
        if (_followTarget != null)
            Transform.Position = _followTarget.Position;
    }

    public override Box GetBounds() => default;

    public override Collider? GetTrigger() => null;

    public override Vector3 GetScreenPoint() => Transform.Position + _height;

    public override bool IsVisible() => SceneObject.Active;

    public override bool ClampToScreenEdge() => true;

    protected override bool CanCastTrigger() => false;

    public override bool IsActiveForSpectator() => false;
}
