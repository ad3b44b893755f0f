using Korvanth.Vashmere.Player;
using Korvanth.Vashmere.Practice;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>Measures how long players run around without seeing an enemy.</summary>
internal sealed class Meetings(Tally tally, int players)
{
    /// <summary>By player: since when they have been alone, not counting the time when they were dead.</summary>
    private readonly double[] _alone = new double[players];
    private readonly double[] _last = new double[players];
    private readonly PracticeMind?[] _minds = new PracticeMind?[players];

    /// <summary>Called in every frame, with the client of this player as the current one.</summary>
    public void Watch(int who, byte state, double now)
    {
        var passed = now - _last[who];
        _last[who] = now;
        if (state is not (Playing or RoundPlaying or BombPlanted))
        {
            (_alone[who], _minds[who]) = (0, null);
            return;
        }
        if (PlayerManager.Instance.LocalPlayer is not { IsInstantiated: true, IsDead: false })
            return;
        if (_minds[who] == null)
            _minds[who] = Scenes.FindFirst<PracticeMind>();
        if (_minds[who] is { SeesEnemy: false })
        {
            _alone[who] += passed;
            return;
        }
        if (_alone[who] > 0)
            tally.Meet(_alone[who]);
        _alone[who] = 0;
    }
}
