namespace Korvanth.Vashmere.Player;

/// <summary>
/// Base of all parts of a player, such as movement, aim or sound. A controller is a component next to <see cref="PlayerController"/>, which
/// calls the methods below on all controllers in the order of the object's components. They must not depend on that order.
/// </summary>
public abstract class Controller : PhotonBehavior
{
    private ViewMode _viewMode;
    private Team _team;
    private BipedMap? _bipedMap;
    private PhotonPlayer? _player;
    private Transform? _transform;

    /// <summary>The player who owns the object.</summary>
    public PhotonPlayer Player => _player ?? throw new InvalidOperationException("Player is not set, maybe player already destroyed?");

    public int PlayerId
    {
        get => field > 0 ? field : throw new InvalidOperationException("PlayerId is not set, maybe player already destroyed?");
        private set;
    }

    public int ViewId { get; private set; }
    public bool IsMine { get; private set; }
    public ViewMode ViewMode => _viewMode != ViewMode.None ? _viewMode : throw new InvalidOperationException("ViewMode is not set");
    public bool IsFps => ViewMode == ViewMode.FPS;
    public Team Team => _team != Team.None ? _team : throw new InvalidOperationException("Team is not set");

    /// <summary>The visible model: the first-person arms, or the whole character.</summary>
    public BipedMap BipedMap => _bipedMap != null ? _bipedMap : throw new InvalidOperationException("BipedMap is not set");
    public bool IsTeamAssigned { get; set; }
    public bool IsInstantiated { get; set; }

    /// <summary>Called once, when the object is created for the pool.</summary>
    public virtual void Setup() { }

    /// <summary>Called when the object was taken from the pool for a new life.</summary>
    public virtual void OnTeamAssigned(Team team)
    {
        _team = team;
        IsTeamAssigned = true;
    }

    /// <summary>Called by the room when the network object was created.</summary>
    protected virtual void OnNetworkCreated()
    {
        var view = GetNetworkView();
        _player = view.owner;
        PlayerId = Player.actorID;
        ViewId = view.viewID;
        IsMine = view.isMine;
    }

    public sealed override void OnNetworkInstantiate(PhotonMessageInfo info) => OnNetworkCreated();

    /// <summary>Called when the player is in the match.</summary>
    public virtual void OnInstantiated() => IsInstantiated = true;

    /// <summary>Called when the object returns to the pool.</summary>
    public virtual void OnReleased()
    {
        _viewMode = ViewMode.None;
        _team = Team.None;
        _bipedMap = null;
        _player = null;
        (PlayerId, ViewId) = (-1, -1);
        IsMine = IsTeamAssigned = IsInstantiated = false;
    }

    /// <summary>Called once a frame.</summary>
    public virtual void Tick() { }

    /// <summary>Called once a frame, after the animation.</summary>
    public virtual void LateTick() { }

    public virtual Transform CachedTransform => _transform != null ? _transform : _transform = Transform;

    /// <summary>Called when the arms were attached.</summary>
    public virtual void OnArmsBipedSet(BipedMap bipedMap) { }

    /// <summary>Called when the character was attached.</summary>
    public virtual void OnCharacterBipedSet(BipedMap bipedMap) { }

    /// <summary>Called when another model becomes visible. The view mode changes right after it.</summary>
    public virtual void OnBipedMapChanged(BipedMap bipedMap) => _bipedMap = bipedMap;

    public virtual void OnViewModeChanged(ViewMode viewMode)
    {
        if (viewMode == ViewMode.None)
            throw new ArgumentException("Invalid ViewMode.None", nameof(viewMode));
        _viewMode = viewMode;
    }
}
