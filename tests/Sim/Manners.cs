using Korvanth.Vashmere.Player;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>Measures how often players behave like a bad bot: they face a wall, spin, or push a teammate.</summary>
internal sealed class Manners(Tally tally, int players)
{
    /// <summary>Seconds between two checks.</summary>
    private const double Pause = 0.25;

    /// <summary>The distance to the wall in metres, and the number of checks for which a person would face it.</summary>
    private const float Wall = 1.5f;
    private const int ShortLook = 4;

    /// <summary>How many degrees a person turns at most between two checks, if they do it repeatedly.</summary>
    private const float FastTurn = 60;

    /// <summary>The distance of two players who touch in metres, and the speed of a player who pushes in metres per second.</summary>
    private const float Touch = 0.85f,
        Push = 0.5f;

    private readonly (double Next, float Yaw, int Walls, int Turns)[] _last = new (double, float, int, int)[players];

    /// <summary>Called in every frame, with the client of this player as the current one.</summary>
    public void Watch(int who, byte state, double now)
    {
        ref var last = ref _last[who];
        if (now < last.Next || state is not (Playing or RoundPlaying or BombPlanted))
            return;
        last.Next = now + Pause;
        if (PlayerManager.Instance.LocalPlayer is not { IsInstantiated: true, IsDead: false } player)
            return;
        var yaw = player.Aim.AimAngles.Y;
        last.Turns = Math.Abs(Maths.DeltaAngle(last.Yaw, yaw)) > FastTurn ? last.Turns + 1 : 0;
        last.Yaw = yaw;
        var facesWall = Physics.RayCast(
            player.Weaponry.CameraPosition,
            player.Weaponry.CameraForward,
            out _,
            Wall,
            Layers.DefaultLayerMask
        );
        last.Walls = facesWall ? last.Walls + 1 : 0;
        tally.Behave(last.Walls > ShortLook, last.Turns > ShortLook, IsPushing(player));
        if (last.Walls == 3 * ShortLook)
            Tally.Journal($"wall {player.Team} {player.Transform.Position:0.0} looks {player.Weaponry.CameraForward:0.0}");
    }

    private static bool IsPushing(PlayerController player) =>
        SpeedOf(player) > Push
        && PlayerManager.Instance.RemotePlayers.Any(other =>
            !other.IsDead && other.Team == player.Team && Vector3.Distance(other.Transform.Position, player.Transform.Position) < Touch
        );

    private static float SpeedOf(PlayerController player) => (player.Movement.Velocity() with { Y = 0 }).Length();
}
