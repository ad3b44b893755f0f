/*
 * Holds the settings of a place's marker and decides whether the local player sees it, combining
 * the chosen condition with the view and occlusion state that the base class updates. On creation,
 * OnPreInitialize fetches the collider and the occlusion controller, then starts a routine that
 * registers both the marker and its occlusion once their managers exist. Create builds such an
 * object from code instead of from a level, and destruction unregisters the marker.
 */
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Occlusion.Dynamic;

namespace Korvanth.Vashmere.Markers;

/// <summary>Marks a place of a level, such as a bomb site. It defines how the marker looks, who sees it and when.</summary>
public sealed class ObjectMarkerTrigger : MarkerTrigger
{
    [Field]
    private MarkerVisuals _visuals = new();

    [Field]
    private MarkerVisibilityCondition _visibilityCondition;

    [Field]
    private Team _targetTeam;

    /// <summary>
    /// If false, the marker stays unregistered until other code calls Register.
    /// </summary>
    [Field]
    private bool _registerOnAwake = true;

    [Field]
    private bool _isAlwaysOnScreen;

    private Collider _objectTrigger = null!;
    private ObjectOcclusionController _objectOcclusionController = null!;

    public sealed class MarkerVisuals
    {
        public Sprite? IconSprite;
        public Sprite? ArrowSprite;
        public Color IconColor = Color.White;
        public Color ArrowColor = Color.White;
        public Color HighlightedColor = Color.White;

        /// <summary>The opacity by distance, in hundreds of metres.</summary>
        public Curve AlphaDistancingCurve = Curve.One;
        public Curve SizeDistancingCurve = Curve.One;
    }

    public enum MarkerVisibilityCondition : byte
    {
        Always,

        /// <summary>Visible while no wall is in front of it.</summary>
        Occlusion,
        ByGameLogic,
    }

    public delegate bool ConditionDelegate();

    public MarkerVisuals Visuals => _visuals;
    public MarkerVisibilityCondition VisibilityCondition => _visibilityCondition;

    /// <summary>The team that sees it. None means everybody.</summary>
    public Team TargetTeam => _targetTeam;
    public bool RegisterOnAwake => _registerOnAwake;

    /// <summary>Whether it stays at the border of the screen when the place is out of view.</summary>
    public bool IsAlwaysOnScreen => _isAlwaysOnScreen;
    public ConditionDelegate? CheckVisible { get; private set; }

    /// <summary>
    /// ViewState is Invisible while the place is outside the camera's view, so a marker within view
    /// keeps its normal position. The other two conditions never use the edge.
    /// </summary>
    public bool ShowOnScreenEdge =>
        _isAlwaysOnScreen && _visibilityCondition == MarkerVisibilityCondition.Always && ViewState == VisibilityState.Invisible;
    public bool IsHighlighted => false;

    protected override void OnCreated() => OnPreInitialize();

    public override void OnPreInitialize()
    {
        _objectTrigger = this.GetRequireComponent<Collider>();
        _objectTrigger.IsTrigger = true;
        _objectOcclusionController = this.GetRequireComponent<ObjectOcclusionController>();
        _objectOcclusionController.Init();
        // The base method calls GetTrigger, so the collider must be assigned before this.
        base.OnPreInitialize();
        if (_registerOnAwake)
            Register();
    }

    /// <summary>Registers the marker as soon as the markers are loaded.</summary>
    public void Register() => StartRoutine(RegisterWhenReady());

    private IEnumerator RegisterWhenReady()
    {
        // Checks again each frame, since a level object can be created before either manager
        // exists.
        while (!MarkerControls.IsReady || !OcclusionControl.HasInstance)
            yield return null;
        MarkerControls.Instance!.Register(this);
        OcclusionControl.Instance.RegisterOccludee(_objectOcclusionController);
        _objectOcclusionController.EnableOcclusion(now: true);
    }

    protected override void OnDestroyed()
    {
        if (MarkerControls.IsReady)
            MarkerControls.Instance!.Unregister(this);
    }

    /// <summary>
    /// Replaces the configured condition. A marker set to ByGameLogic stays hidden until a delegate
    /// is given here, because a null CheckVisible counts as false.
    /// </summary>
    public void SetVisibilityConditionAction(ConditionDelegate checkVisible) =>
        (_visibilityCondition, CheckVisible) = (MarkerVisibilityCondition.ByGameLogic, checkVisible);

    public static ObjectMarkerTrigger Create(
        Vector3 position,
        MarkerVisuals visuals,
        MarkerVisibilityCondition visibilityCondition,
        Team targetTeam,
        bool registerOnAwake,
        bool isAlwaysOnScreen,
        int raycastMask
    )
    {
        var marked = new SceneObject(nameof(ObjectMarkerTrigger));
        // While the object is inactive, OnCreated is held back. It would otherwise run inside
        // AddComponent and read _registerOnAwake before the values below are assigned.
        marked.SetActive(false);
        marked.Transform.Position = position;
        marked.AddComponent<SphereCollider>();
        marked.AddComponent<ObjectOcclusionController>();
        var trigger = marked.AddComponent<ObjectMarkerTrigger>();
        (trigger._visuals, trigger._visibilityCondition, trigger._targetTeam) = (visuals, visibilityCondition, targetTeam);
        (trigger._registerOnAwake, trigger._isAlwaysOnScreen) = (registerOnAwake, isAlwaysOnScreen);
        marked.SetActive(true);
        // Must follow the activation, because OnPreInitialize sets RaycastMask to the default
        // layers and would overwrite an earlier value.
        trigger.RaycastMask = raycastMask;
        return trigger;
    }

    public override Box GetBounds() => _objectOcclusionController.GetBounds();

    public override Collider GetTrigger() => _objectTrigger;

    public override Vector3 GetScreenPoint() => Transform.Position;

    /// <summary>
    /// The team check applies to each condition. For example, an Always marker out of view is still
    /// visible if _isAlwaysOnScreen is set, but only to players of _targetTeam, unless that is
    /// None.
    /// </summary>
    public override bool IsVisible() =>
        _visibilityCondition switch
        {
            MarkerVisibilityCondition.Always => ViewState == VisibilityState.Visible || _isAlwaysOnScreen,
            MarkerVisibilityCondition.Occlusion => OcclusionState == VisibilityState.Visible,
            MarkerVisibilityCondition.ByGameLogic => CheckVisible?.Invoke() == true,
            _ => false,
        } && (_targetTeam == Team.None || PhotonNetwork.player.GetTeam() == _targetTeam);

    /// <summary>
    /// A marker hidden from the local player, for instance by its team, can't become aimed at.
    /// </summary>
    protected override bool CanCastTrigger() => IsVisible();

    public override bool IsActiveForSpectator() => true;
}
