using Korvanth.Vashmere.Match;

namespace Korvanth.Vashmere.Markers;

/// <summary>
/// Markers on the screen that follow objects in the level. An object gets one with a <see cref="MarkerTrigger"/>. Each kind has a fixed
/// number of views and a <see cref="MarkerPresenter"/> that updates them.
/// </summary>
[HookOrder(10)]
public sealed class MarkerControls : Component
{
    /// <summary>The free space at the border, as a fraction of the area.</summary>
    private const float Margin = 0.05f;

    /// <summary>The smallest distance between the centres of two markers, in canvas units.</summary>
    private const float Apart = 78;

    /// <summary>The distance from a marker's centre to other parts of the display: half of its size and some space, in canvas units.</summary>
    private const float Clearance = 57;

    /// <summary>The size of a name plate, in canvas units. With the player's health below the name, it is higher.</summary>
    private const float NameWidth = 150,
        NameHeight = 27,
        HealthHeight = 15;

    /// <summary>The area of the announcements below the top of the screen, in canvas units: half the width, the top and the bottom.</summary>
    private const float NoticeSide = 300,
        NoticeTop = 190,
        NoticeBottom = 350;

    /// <summary>The bottom of the area of the progress bar, which is below the scores, in canvas units from the top.</summary>
    private const float ProgressBottom = 240;

    /// <summary>How long a marker takes to move from its object to the edge, in seconds.</summary>
    private const float EdgeTime = 0.1f;

    /// <summary>The smallest part of a direction. It avoids a division by zero for points at the height of the camera or exactly above it.</summary>
    private const float LeastWay = 1e-3f;

    /// <summary>The vertical part of the direction to a place right behind the player. The smaller it is, the sooner its sign is at a side.</summary>
    private const float LowestBehind = -0.2f;

    private static readonly Log _log = Log.GetLogger(nameof(MarkerControls));
    private static readonly PerApp<MarkerControls?> _instance = new();

    /// <summary>The area of the markers. Its children are the templates of the views.</summary>
    [Field]
    private CanvasRect _markerArea = null!;

    private readonly List<MarkerTrigger> _triggers = [];
    private readonly Dictionary<MarkerTrigger, MarkerView> _activeViews = [];
    private readonly Dictionary<MarkerTrigger, EdgeBlend> _edgeBlends = [];
    private readonly Dictionary<Type, Queue<MarkerView>> _viewPools = [];
    private readonly Dictionary<Type, MarkerPresenter> _presenters = [];

    /// <summary>Where no further marker of this frame can have its centre.</summary>
    private readonly List<Rect> _taken = [];
    private readonly List<Vector3> _names = [];
    private Camera? _camera;

    private sealed class EdgeBlend
    {
        public float Share;
        public float Velocity;
        public Vector3 LastOnScreen;
        public Vector3 LastOnEdge;
    }

    public static MarkerControls? Instance => _instance.Value;

    /// <summary>Whether triggers can be registered.</summary>
    public static bool IsReady => Instance is { _camera: not null };

    /// <summary>The visible markers by trigger.</summary>
    public Dictionary<MarkerTrigger, MarkerView> ActiveViews => _activeViews;

    /// <summary>The space at the left and right edges that other views use, in canvas units.</summary>
    public Vector2 Sides { get; set; }

    /// <summary>Whether an announcement is shown, which name plates must not cross.</summary>
    public Func<bool>? HasNotice { get; set; }

    /// <summary>Whether a progress bar is shown below the scores.</summary>
    public Func<bool>? HasProgress { get; set; }

    private float Width => _markerArea.Rect.Width;
    private float Height => _markerArea.Rect.Height;

    /// <summary>Loads the markers from their scene and puts them behind everything else on the canvas.</summary>
    public static IEnumerator Create(Transform canvas)
    {
        if (Instance != null)
            throw new InvalidOperationException("MarkerControls already exists!");
        yield return PrefabLoader.Instance.Load<MarkerControls>("Markers");
        var controls = PrefabLoader.Instance.Take<MarkerControls>(canvas, active: true);
        controls.Transform.SetFirst();
    }

    protected override void OnCreated() => _instance.Value = this;

    protected override void OnDestroyed()
    {
        if (_instance.Value == this)
            _instance.Value = null;
    }

    public void Initialize(List<MarkerPresenter> presenters, Camera camera)
    {
        var byView = new Dictionary<Type, MarkerPresenter>();
        foreach (var presenter in presenters)
            _presenters[presenter.GetTriggerType()] = byView[presenter.GetViewType()] = presenter;
        foreach (var template in _markerArea.GetComponentsInChildren<MarkerView>(inactive: true))
        {
            if (byView.TryGetValue(template.GetViewType(), out var presenter))
                _viewPools[presenter.GetTriggerType()] = MakeViews(template);
            template.SetActive(false);
        }
        _markerArea = this.CanvasRect;
        _camera = camera;
    }

    private static Queue<MarkerView> MakeViews(MarkerView template)
    {
        var views = new Queue<MarkerView>();
        for (var i = 0; i < template.GetPoolSize(); i++)
        {
            var view = Clone(template, template.Transform.Parent);
            view.SetActive(false);
            views.Enqueue(view);
        }
        return views;
    }

    public void Register(MarkerTrigger trigger)
    {
        EnsureInitialized();
        if (!_viewPools.ContainsKey(trigger.GetTriggerType()))
            _log.Warning($"No markerView registered for {trigger.GetTriggerType()} type");
        else if (_triggers.Contains(trigger))
            _log.Warning($"Trigger of type : {trigger.GetTriggerType()} already registered");
        else
            _triggers.Add(trigger);
    }

    public void Unregister(MarkerTrigger trigger)
    {
        EnsureInitialized();
        ReleaseView(trigger);
        _triggers.Remove(trigger);
        _edgeBlends.Remove(trigger);
    }

    private static void EnsureInitialized()
    {
        if (!IsReady)
            throw new InvalidOperationException("MarkerControls not initialized");
    }

    protected override void OnLateFrame()
    {
        if (_camera == null)
            return;
        var isSpectator = PhotonNetwork.player.GetTeam() == Team.Spectator;
        for (var i = 0; i < _triggers.Count; i++)
        {
            var trigger = _triggers[i];
            if (!isSpectator || trigger.IsActiveForSpectator())
                trigger.UpdateState();
            if ((!isSpectator || trigger.IsActiveForSpectator()) && trigger.IsVisible())
                AcquireView(trigger);
            else
                ReleaseView(trigger);
        }
        _taken.Clear();
        foreach (var obstacle in MarkerObstacle.All)
            if (obstacle.IsVisible)
                _taken.Add(Around(obstacle.GetAreaIn(_markerArea), Clearance));
        _names.Clear();
        foreach (var (trigger, view) in _activeViews)
            _presenters[trigger.GetTriggerType()].Present(view, trigger, GetScreenPosition(trigger));
    }

    private void AcquireView(MarkerTrigger trigger)
    {
        if (_activeViews.ContainsKey(trigger) || !_viewPools[trigger.GetTriggerType()].TryDequeue(out var view))
            return;
        _activeViews[trigger] = view;
        view.SetActive(true);
    }

    private void ReleaseView(MarkerTrigger trigger)
    {
        if (!_activeViews.Remove(trigger, out var view))
            return;
        view.SetActive(false);
        _viewPools[trigger.GetTriggerType()].Enqueue(view);
    }

    private Vector3 Center => new(Width / 2, Height / 2, 0);

    private Vector3 GetScreenPosition(MarkerTrigger trigger)
    {
        var point = _camera!.WorldToViewport(trigger.GetScreenPoint());
        var position = new Vector3(point.X * Width, point.Y * Height, point.Z);
        return trigger.ClampToScreenEdge() ? GetEdgePosition(trigger, position) : position;
    }

    /// <summary>
    /// Returns a marker's position: at its object if that is in view, otherwise on an ellipse around the centre in its direction.
    /// </summary>
    private Vector3 GetEdgePosition(MarkerTrigger trigger, Vector3 position)
    {
        if (!_edgeBlends.TryGetValue(trigger, out var blend))
            _edgeBlends[trigger] = blend = new EdgeBlend();
        if (trigger.IsInView)
            blend.LastOnScreen = new(Math.Clamp(position.X, 0, Width), Math.Clamp(position.Y, 0, Height), 0);
        else
            blend.LastOnEdge = Center + GetDirection(trigger.GetScreenPoint()) * new Vector3(Width / 3, Height / 3, 0);
        blend.Share = Maths.SmoothDamp(blend.Share, trigger.IsInView ? 0 : 1, ref blend.Velocity, EdgeTime);
        return Maths.Lerp(blend.LastOnScreen, blend.LastOnEdge, blend.Share);
    }

    /// <summary>Moves a marker to the border of the area, in the direction of its object.</summary>
    public void ProjectToScreenEdge(ref Vector3 position, Vector3 worldPoint)
    {
        var way = GetDirection(worldPoint);
        position.X = Width / 2 + way.X / MathF.Max(MathF.Abs(way.Y), LeastWay) * (Height / 2);
        position.Y = Height / 2 + way.Y / MathF.Max(MathF.Abs(way.X), LeastWay) * (Width / 2);
    }

    /// <summary>
    /// Returns the direction on the screen, from its centre, to a point that is out of view. One behind the player is at the side to which they
    /// have to turn, and changes sides at the lower edge. Above the centre, it would seem to be ahead.
    /// </summary>
    private Vector3 GetDirection(Vector3 worldPoint)
    {
        var eye = _camera!.Transform;
        var way = Maths.Normalize(worldPoint - eye.Position);
        var (right, up, behind) = (Vector3.Dot(way, eye.Right), Vector3.Dot(way, eye.Up), -Vector3.Dot(way, eye.Forward));
        return Maths.Normalize(new Vector3(right, behind > 0 ? Maths.Lerp(up, LowestBehind, behind) : up, 0));
    }

    public void ClampToMargin(ref Vector3 position)
    {
        position.X = Math.Clamp(position.X, Math.Max(Sides.X, Width * Margin), Width - Math.Max(Sides.Y, Width * Margin));
        position.Y = Math.Clamp(position.Y, Height * Margin, Height * (1 - Margin));
    }

    /// <summary>Moves a marker up or down to the nearest height at which it covers no other part of the display and no marker of this frame.</summary>
    /// <param name="lastHeight">Where the marker was in the last frame. It stays on that side, or it would jump while chat lines come and go.</param>
    public void KeepApart(ref Vector3 position, float? lastHeight)
    {
        var (up, down) = (GetFreeHeight(position, isUp: true), GetFreeHeight(position, isUp: false));
        var (fitsUp, fitsDown) = (up <= Height * (1 - Margin), down >= Height * Margin);
        var from = lastHeight ?? position.Y;
        if (fitsUp && (!fitsDown || MathF.Abs(up - from) < MathF.Abs(from - down)))
            position.Y = up;
        else if (fitsDown)
            position.Y = down;
        _taken.Add(Around(new(position.X, position.Y, 0, 0), Apart));
    }

    private float GetFreeHeight(Vector3 position, bool isUp)
    {
        for (var i = 0; i < _taken.Count; i++)
            if (IsInside(_taken[i], position))
            {
                position.Y = isUp ? _taken[i].Top : _taken[i].Bottom;
                // This height may be in one of those before.
                i = -1;
            }
        return position.Y;
    }

    private static bool IsInside(Rect area, Vector3 point) =>
        point.X > area.Left && point.X < area.Right && point.Y > area.Bottom && point.Y < area.Top;

    private static Rect Around(Rect area, float space) =>
        new(area.X - space, area.Y - space, area.Width + 2 * space, area.Height + 2 * space);

    /// <summary>
    /// Moves a name plate up until it covers no other one of this frame. Returns false if an announcement or a progress bar is in the way.
    /// </summary>
    public bool PlaceName(ref Vector3 position, bool hasHealth)
    {
        var height = NameHeight + (hasHealth ? HealthHeight : 0);
        foreach (var other in _names)
            if (MathF.Abs(position.X - other.X) < NameWidth && MathF.Abs(position.Y - other.Y) < height)
                position.Y = other.Y + height;
        _names.Add(position);
        var fromTop = Height - position.Y;
        var isCovered =
            fromTop < ProgressBottom && HasProgress?.Invoke() == true
            || fromTop is > NoticeTop and < NoticeBottom && HasNotice?.Invoke() == true;
        return !isCovered || MathF.Abs(position.X - Width / 2) >= NoticeSide;
    }

    /// <summary>Returns the direction from the centre to a position on the screen.</summary>
    public Vector2 FromCenter(Vector3 position) => new(position.X - Width / 2, position.Y - Height / 2);
}
