using Korvanth.Vashmere.Player;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>Judges where players appear: in sight of an enemy, inside another player, or where they die at once.</summary>
internal sealed class Spawns(Tally tally, int players)
{
    /// <summary>Seconds after which everybody who has appeared at the same moment is in the level.</summary>
    private const double Settling = 0.3;
    private const double ShortLife = 3;

    /// <summary>Players who are closer than this stand inside each other, in metres.</summary>
    private const float Touch = 0.6f;
    private const float EyeHeight = 1.6f,
        ChestHeight = 1.1f;

    private readonly Life?[] _lives = new Life?[players];

    private sealed record Life(int Id, Team Team, Vector3 Start, double Since)
    {
        public Vector3 Place { get; set; } = Start;
        public bool IsJudged { get; set; }
    }

    /// <summary>Called in every frame, with the client of this player as the current one.</summary>
    public void Watch(int who, byte state, double now)
    {
        var isPlaying = state is Playing or RoundStarting or RoundPlaying or BombPlanted;
        var player = isPlaying ? PlayerManager.Instance.LocalPlayer : null;
        if (player is not { IsInstantiated: true, IsDead: false })
        {
            // In matches with rounds, nobody can die right after their spawn.
            if (_lives[who] is { IsJudged: true } ended && state == Playing)
                tally.End(isShort: now - ended.Since < ShortLife);
            _lives[who] = null;
            return;
        }
        if (_lives[who]?.Id != player.ViewId)
            _lives[who] = new Life(player.ViewId, player.Team, player.Transform.Position, now);
        var life = _lives[who]!;
        life.Place = player.Transform.Position;
        if (life.IsJudged || now - life.Since < Settling)
            return;
        life.IsJudged = true;
        var others = _lives.OfType<Life>().Where(other => other != life).ToArray();
        var isInside = Array.Exists(others, other => Vector3.Distance(PlaceThen(other), life.Start) < Touch);
        if (isInside)
            Tally.Journal($"inside another player at {life.Start:0.0}, {now:0} s");
        tally.Spawn(isSeen: Array.Exists(others, other => other.Team != life.Team && IsSeen(life.Start, PlaceThen(other))), isInside);

        Vector3 PlaceThen(Life other) => now - other.Since < 2 * Settling ? other.Start : other.Place;
    }

    private static bool IsSeen(Vector3 place, Vector3 enemy)
    {
        return IsFree(EyeHeight) || IsFree(ChestHeight);

        bool IsFree(float height) =>
            !Physics.LineCast(
                enemy + Vector3.UnitY * EyeHeight,
                place + Vector3.UnitY * height,
                out _,
                Layers.BulletLayerMask,
                triggers: false
            );
    }
}
