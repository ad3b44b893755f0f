using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Match.Pumpkins;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Practice;

/// <summary>Pumpkins and gates: each goes to a place from which a gate can be reached, and after a while to another one.</summary>
internal static class PumpkinPlan
{
    private const float SecondsPerGate = 25;

    /// <summary>Metres from a gate at which a throw is easy.</summary>
    private const float Near = 9;
    private const float Far = 15;

    public static PracticeAim? Find(PlayerController own, LevelWays ways)
    {
        var gates = Gates;
        if (gates.Length == 0)
            return null;
        var rank = PracticeTeam.Rank(own);
        var gate = gates[(rank + (int)(Time.Now / SecondsPerGate)) % gates.Length].Transform.Position;
        var places = ways.PlacesAround(gate, Near, Far);
        return new PracticeAim(places.Length > 0 ? places[rank % places.Length] : gate);
    }

    /// <summary>Where a pumpkin scores from here; null if there is no gate so near.</summary>
    public static Vector3? FindGate(Vector3 from, float reach)
    {
        var near = Gates.Select(gate => gate.Transform.Position).Where(gate => Vector3.Distance(gate, from) < reach).ToArray();
        return near.Length > 0 ? near.MinBy(gate => Vector3.Distance(gate, from)) : null;
    }

    /// <summary>Those of the bot's own team are switched off on its client.</summary>
    private static HalloweenGate[] Gates =>
        GameController.Instance is PumpkinMayhemGameController ? Scenes.FindAll<HalloweenGate>() : [];
}
