namespace Korvanth.Vashmere.Markers;

/// <summary>
/// Leads the player to a place or a moving object. Out of view, its marker becomes an arrow around the centre of the screen.
/// </summary>
public sealed class WaypointTrigger : MarkerTrigger
{
    private static readonly Vector3 _height = new(0, 0.5f, 0);

    private Transform? _followTarget;

    /// <summary>Shows the marker also at close range while the place is out of view.</summary>
    public bool ShowWhenNear { get; set; }

    /// <summary>The marker disappears within this distance. In metres.</summary>
    public float HideDistance { get; set; }

    /// <summary>Null for no text.</summary>
    public string? Text { get; set; }
    public string Symbol { get; set; } = "";
    public Color Color { get; set; } = Color.White;
    public Color TextColor { get; set; } = Color.White;
    public bool IsFollowing => _followTarget != null;

    /// <summary>The new waypoint is hidden.</summary>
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
