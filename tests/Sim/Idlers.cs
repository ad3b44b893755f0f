using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Practice;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>Finds players who do nothing during a match.</summary>
internal sealed class Idlers(Tally tally, int players)
{
    /// <summary>Seconds after which a player who has not moved farther than Step is stuck, unless they have reached their goal.</summary>
    private const double Patience = 15;
    private const float Step = 0.7f,
        Arrival = 1.2f;
    private const float WorldFloor = -8;

    /// <summary>Seconds after which every player has spawned again, if they died before the match or in a match without rounds.</summary>
    private const double LongestDeath = 15;

    private readonly (Vector3 Place, double Since)[] _stands = new (Vector3, double)[players];
    private readonly double[] _deadSince = new double[players];
    private readonly PracticeMind?[] _minds = new PracticeMind?[players];

    /// <summary>Called in every frame, with the client of this player as the current one.</summary>
    public void Watch(int who, byte state, double now)
    {
        var isPlaying = (state is Warmup or Playing or RoundPlaying or BombPlanted) && GameController.HasInstance && PhotonNetwork.inRoom;
        var player = isPlaying ? PlayerManager.Instance.LocalPlayer : null;
        if (player is not { IsInstantiated: true, IsDead: false })
        {
            _minds[who] = null;
            _stands[who] = (default, now);
            if (!isPlaying || state is not (Warmup or Playing))
                _deadSince[who] = now;
            if (now - _deadSince[who] > LongestDeath)
            {
                tally.AddFault($"is dead for long in state {state}");
                _deadSince[who] = double.MaxValue;
            }
            return;
        }
        _deadSince[who] = now;
        var place = player.Transform.Position;
        if (HasArrived(who, place) || Vector3.Distance(place, _stands[who].Place) > Step)
            _stands[who] = (place, now);
        if (now - _stands[who].Since > Patience)
        {
            tally.AddFault($"stands about at {place:0} in {PhotonNetwork.room!.GetLevelName()}");
            _stands[who].Since = double.MaxValue;
        }
        if (place.Y < WorldFloor)
            tally.AddFault("fell out of the world");
    }

    /// <summary>Bots wait at the place of their plan, and on their way there for their team.</summary>
    private bool HasArrived(int who, Vector3 place)
    {
        if (_minds[who] == null)
            _minds[who] = Scenes.FindFirst<PracticeMind>();
        return _minds[who] is { Aim: { } aim } && (IsNear(aim.Place) || aim.Via is { } via && IsNear(via));

        bool IsNear(Vector3 goal) => Vector3.Distance(goal with { Y = place.Y }, place) < Arrival;
    }
}
