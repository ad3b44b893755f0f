using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Pumpkins;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Practice;

/// <summary>The plan for pumpkins: each bot goes to a place within reach of a gate, and after a while to another one.</summary>
internal static class PumpkinPlan
{
    private const float SecondsPerGate = 25;

    /// <summary>Metres from a gate at which a throw is easy.</summary>
    private const float Near = 9;
    private const float Far = 15;

    /// <summary>Keeps bots apart who throw at the same gate.</summary>
    private const int Stride = 7;

    private static readonly Vector3 _eye = new(0, 1.6f, 0);

    public static PracticeAim? Find(PlayerController own, LevelWays ways)
    {
        var gates = Gates;
        if (gates.Length == 0)
            return null;
        var rank = PracticeTeam.Rank(own);
        var gate = gates[(rank + (int)(Time.Now / SecondsPerGate)) % gates.Length].Transform.Position;
        return FindStand(gate, ways, rank) is { } stand ? new PracticeAim(stand) : null;
    }

    /// <summary>Gates hang at any height above the ground on which their throwers stand.</summary>
    private static Vector3? FindStand(Vector3 gate, LevelWays ways, int rank)
    {
        var ground = Physics.RayCast(gate, -Vector3.UnitY, out var hit, Far, Layers.DefaultLayerMask) ? hit.Point : gate;
        var places = ways.PlacesAround(ground, Near, Far);
        for (var i = 0; i < places.Length; i++)
            if (places[(rank * Stride + i) % places.Length] is var place && LevelWays.IsFree(place + _eye, gate))
                return place;
        return null;
    }

    /// <summary>The point to aim at. Null if there is no gate within reach.</summary>
    public static Vector3? FindGate(Vector3 from, float reach)
    {
        var near = Gates.Select(gate => gate.Transform.Position).Where(gate => Vector3.Distance(gate, from) < reach).ToArray();
        return near.Length > 0 ? near.MinBy(gate => Vector3.Distance(gate, from)) : null;
    }

    /// <summary>A bot's client hides the gates of its own team.</summary>
    private static HalloweenGate[] Gates => GameController.Instance is PumpkinMayhemGameController ? Scenes.FindAll<HalloweenGate>() : [];
}
