using Korvanth.Vashmere.Settings;

namespace Korvanth.Vashmere.Player;

/// <summary>Creates ragdolls for dead players and finds them by player.</summary>
public sealed class RagdollManager : LazySingleton<RagdollManager>
{
    private static readonly Log _log = Log.GetLogger(nameof(RagdollManager));

    private readonly Dictionary<int, RagdollController> _ragdollsByPlayer = [];
    private readonly HashSet<RagdollController> _activeRagdolls = [];
    private RagdollPool? _ctPool;
    private RagdollPool? _trPool;

    public IReadOnlyCollection<RagdollController> ActiveRagdolls => _activeRagdolls;

    /// <summary>If false, dead players keep their last pose and need no physics. This is for clients without a picture.</summary>
    public bool LetsFall { get; set; } = true;

    /// <summary>Both teams use the same parameters.</summary>
    public RagdollParameters Parameters => _ctPool!.Parameters;

    /// <summary>Creates all ragdolls at the start of a match.</summary>
    public void Init(
        PlayerCharacters ctCharacters,
        PlayerCharacters trCharacters,
        int maxTeamSize,
        RagdollSettings settings,
        string? ragdollPath = null,
        string? characterPath = null
    )
    {
        _ctPool = new RagdollPool(ctCharacters, maxTeamSize, settings, ragdollPath, characterPath);
        _trPool = new RagdollPool(trCharacters, maxTeamSize, settings, ragdollPath, characterPath);
        StopListening();
        VideoSettingsManager.Instance.ModelDetailChanged += OnModelDetailChanged;
        VideoSettingsManager.Instance.ShaderDetailChanged += OnShaderDetailChanged;
    }

    /// <param name="shooter">Null if nobody has killed the player.</param>
    public void Spawn(RagdollSpawnInfo info, NetworkMessage hitData, PhotonPlayer? shooter)
    {
        if (TakeRagdoll(info) is not { } ragdoll)
        {
            _log.Warning("No free ragdoll, please use correct max team size");
            return;
        }
        ragdoll.SetOwner(info.team, info.playerId);
        _ragdollsByPlayer[info.playerId] = ragdoll;
        _activeRagdolls.Add(ragdoll);
        if (LetsFall)
            ragdoll.Activate(info.bipedMap, info.velocity, hitData, shooter is { IsLocal: true });
    }

    private RagdollController? TakeRagdoll(RagdollSpawnInfo info)
    {
        var pool = GetPool(info.team);
        // Each player has only one ragdoll.
        if (GetRagdoll(info.playerId) is { } former)
            Release(former);
        return pool.IsEmpty(info.characterId) ? null : pool.Take(info.characterId);
    }

    /// <summary>Returns the ragdoll to the pool.</summary>
    public void Release(RagdollController ragdoll)
    {
        var pool = GetPool(ragdoll.Team);
        if (!pool.IsTaken(ragdoll))
            return;
        _ragdollsByPlayer.Remove(ragdoll.PlayerId);
        _activeRagdolls.Remove(ragdoll);
        ragdoll.StopAllRoutines();
        pool.Return(ragdoll);
    }

    /// <summary>Removes all dead bodies.</summary>
    public void ReleaseAll()
    {
        foreach (var ragdoll in _activeRagdolls.ToArray())
            Release(ragdoll);
    }

    /// <summary>Null if the player is alive or the ragdoll was removed.</summary>
    public RagdollController? GetRagdoll(int playerId) => _ragdollsByPlayer.GetValueOrDefault(playerId);

    private RagdollPool GetPool(Team team) =>
        team switch
        {
            Team.Tr => _trPool!,
            Team.Ct => _ctPool!,
            _ => throw new NotSupportedException($"Team {team} is not supported"),
        };

    private void OnModelDetailChanged()
    {
        _ctPool!.ReloadLods();
        _trPool!.ReloadLods();
    }

    private void OnShaderDetailChanged()
    {
        _ctPool!.RefreshAll();
        _trPool!.RefreshAll();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        StopListening();
    }

    private void StopListening()
    {
        if (!VideoSettingsManager.HasInstance)
            return;
        VideoSettingsManager.Instance.ModelDetailChanged -= OnModelDetailChanged;
        VideoSettingsManager.Instance.ShaderDetailChanged -= OnShaderDetailChanged;
    }
}
