namespace Korvanth.Vashmere.Match.KingOfTheHill;

/// <summary>
/// The hill in the level: its bounds, and a light around it in the colour of its team. Other code decides which team that is.
/// </summary>
public sealed class ZoneController : Component
{
    /// <summary>How far below the top of the zone the ground may be, and the height of the light above it, in metres.</summary>
    private const float Depth = 10;
    private const float Lift = 0.1f;

    private readonly Dictionary<Team, ZoneTeamColor> _teamColors = [];
    private ZoneTrailAnimation _trail = null!;

    /// <summary>Raised when the hill changes hands. <c>Team.None</c> if it belongs to nobody.</summary>
    public Action<Team>? OnZoneCaptured { get; set; }
    public Action<ZoneState>? OnZoneStateChanged { get; set; }

    public Box Bounds { get; private set; }
    public Vector3 Center { get; private set; }
    public ZoneState State { get; private set; }
    public Team DominantTeam { get; private set; }

    /// <summary>Call this once. The hill stays inactive until the match shows it.</summary>
    public void Setup(ZoneTeamColor[] colors, ZoneTrailAnimation trailTemplate)
    {
        Center = Transform.Position;
        // Without visible parts, the size of the hill is the scale of its object.
        var seen = SceneObject.GetComponentsInChildren<Renderer>().Where(part => part.Bounds.Size != Vector3.Zero).ToArray();
        Bounds = seen.Aggregate(
            new Box(Center, seen.Length > 0 ? Vector3.Zero : Transform.LocalScale),
            (box, part) => box.Including(part.Bounds)
        );
        _teamColors.Clear();
        foreach (var color in colors)
            _teamColors.Add(color.Team, color);
        SceneObject.SetActive(false);
        _trail = Clone(trailTemplate, Transform);
        _trail.Corners = ComputeCorners();
    }

    public void SetActive(bool active) => SceneObject.SetActive(active);

    public void SetDominantTeam(Team team)
    {
        DominantTeam = team;
        _trail.SetColor(_teamColors[team].Color);
    }

    public void SetState(ZoneState state)
    {
        if (state == State)
            return;
        State = state;
        OnZoneStateChanged?.Invoke(state);
        Team? settled = state switch
        {
            ZoneState.Uncaptured => Team.None,
            ZoneState.CapturedByCt => Team.Ct,
            ZoneState.CapturedByTr => Team.Tr,
            _ => null,
        };
        if (settled is { } team)
            OnZoneCaptured?.Invoke(team);
    }

    /// <summary>Returns the points on the ground below the corners, in order.</summary>
    private Vector3[] ComputeCorners()
    {
        var (max, size) = (Bounds.Max, Bounds.Size);
        Vector3[] corners = [max, max - new Vector3(size.X, 0, 0), max - size with { Y = 0 }, max - new Vector3(0, 0, size.Z)];
        return Array.ConvertAll(corners, GroundBelow);
    }

    private Vector3 GroundBelow(Vector3 corner)
    {
        var ground = Physics.RayCast(corner, -Vector3.UnitY, out var hit, Depth, Layers.DefaultLayerMask)
            ? hit.Point
            : corner with
            {
                Y = Bounds.Min.Y,
            };
        return ground + new Vector3(0, Lift, 0);
    }
}
