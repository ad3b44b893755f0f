/*
 * Keeps ten graph views and lends one to each registered player until that player is unregistered.
 * OnCreated fills the pool and then publishes the component in _instance, through which the static
 * methods reach it. Register binds a free view to the player, Record passes snapshot numbers to
 * it, and Unregister frees it for the next player.
 */
namespace Korvanth.Vashmere.Player;

/// <summary>Draws a network graph for each player. In scenes without this component the calls do nothing.</summary>
public sealed class PlayerNetworkAnalyzer : Component
{
    private const int Graphs = 10;

    private static readonly PerApp<PlayerNetworkAnalyzer?> _instance = new();

    [Field]
    private NetworkGraphView GraphTemplate = null!;

    [Field]
    private Transform _contentRoot = null!;

    private readonly List<NetworkGraphView> _graphs = [];
    private readonly Dictionary<NetworkController, NetworkGraphView> _graphOf = [];

    protected override void OnCreated()
    {
        for (var i = 0; i < Graphs; i++)
        {
            var graph = Clone(GraphTemplate, _contentRoot);
            graph.Init();
            graph.Release();
            _graphs.Add(graph);
        }
        // Has to be set before the loop, because Register returns at once while there is no
        // instance.
        _instance.Value = this;
        foreach (var player in PlayerManager.Instance.Players)
            Register(player.Network);
    }

    protected override void OnDestroyed() => _instance.Value = null;

    public static void Register(NetworkController player)
    {
        if (_instance.Value.IfAlive() is not { } analyzer || analyzer._graphOf.ContainsKey(player))
            return;
        // With ten views taken, an eleventh player gets no graph. Record and Unregister then
        // ignore that player, because _graphOf has no entry.
        if (analyzer._graphs.Find(graph => graph.IsFree) is not { } free)
            return;
        free.Assign(player.Player.NickName);
        analyzer._graphOf[player] = free;
    }

    /// <param name="sequence">The number of the snapshot.</param>
    public static void Record(NetworkController player, int sequence)
    {
        if (_instance.Value.IfAlive() is { } analyzer && analyzer._graphOf.TryGetValue(player, out var graph))
            graph.AddSequence(sequence);
    }

    public static void Unregister(NetworkController player)
    {
        if (_instance.Value.IfAlive() is { } analyzer && analyzer._graphOf.Remove(player, out var graph))
            graph.Release();
    }
}
