namespace Korvanth.Vashmere.Player;

/// <summary>
/// One side of a player, such as movement, aim or sound. It is a component beside <see cref="PlayerController"/>, which calls the hooks
/// below on all of them in the order of the object's list. No hook may rely on another one having run before.
/// </summary>
public abstract class Controller : PhotonBehavior
{
    private ViewMode _viewMode;
    private Team _team;
    private BipedMap? _bipedMap;
    private PhotonPlayer? _player;
    private Transform? _transform;

    /// <summary>The room's player to whom the object belongs.</summary>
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

    /// <summary>Once, when the pooled object is built.</summary>
    public virtual void Setup() { }

    /// <summary>A new life begins: the object has been taken from the pool.</summary>
    public virtual void OnTeamAssigned(Team team)
    {
        _team = team;
        IsTeamAssigned = true;
    }

    /// <summary>The room knows the object; the room itself calls this.</summary>
    protected virtual void OnNetworkCreated()
    {
        var view = GetNetworkView();
        _player = view.owner;
        PlayerId = Player.actorID;
        ViewId = view.viewID;
        IsMine = view.isMine;
    }

    public sealed override void OnNetworkInstantiate(PhotonMessageInfo info) => OnNetworkCreated();

    /// <summary>The player is in the match.</summary>
    public virtual void OnInstantiated() => IsInstantiated = true;

    /// <summary>The life is over: the object goes back to the pool.</summary>
    public virtual void OnReleased()
    {
        _viewMode = ViewMode.None;
        _team = Team.None;
        _bipedMap = null;
        _player = null;
        (PlayerId, ViewId) = (-1, -1);
        IsMine = IsTeamAssigned = IsInstantiated = false;
    }

    /// <summary>Once a frame.</summary>
    public virtual void Tick() { }

    /// <summary>Once a frame, after the animators.</summary>
    public virtual void LateTick() { }

    public virtual Transform CachedTransform => _transform != null ? _transform : _transform = Transform;

    /// <summary>The object has been given its arms.</summary>
    public virtual void OnArmsBipedSet(BipedMap bipedMap) { }

    /// <summary>The object has been given its character.</summary>
    public virtual void OnCharacterBipedSet(BipedMap bipedMap) { }

    /// <summary>The other model is shown from now on. The view mode changes right after it.</summary>
    public virtual void OnBipedMapChanged(BipedMap bipedMap) => _bipedMap = bipedMap;

    public virtual void OnViewModeChanged(ViewMode viewMode)
    {
        if (viewMode == ViewMode.None)
            throw new ArgumentException("Invalid ViewMode.None", nameof(viewMode));
        _viewMode = viewMode;
    }
}
