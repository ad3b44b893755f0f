using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;
using Korvanth.Workshop.Levels;
using static Korvanth.Rooms.Match.MatchStates;

namespace Sim;

/// <summary>Measures how often players do what gives a bot away: face a wall, spin, or push a teammate.</summary>
internal sealed class Manners(Tally tally, int players)
{
    /// <summary>Seconds between two looks.</summary>
    private const double Pause = 0.25;

    /// <summary>Metres to the wall, and looks for which people face one at most.</summary>
    private const float Wall = 1.5f;
    private const int ShortLook = 4;

    /// <summary>Degrees that a head turns at most between two looks, again and again.</summary>
    private const float FastTurn = 60;

    /// <summary>Metres between two bodies that touch, and metres per second of somebody who pushes.</summary>
    private const float Touch = 0.85f,
        Push = 0.5f;

    private readonly (double Next, float Yaw, int Walls, int Turns)[] _last = new (double, float, int, int)[players];

    /// <summary>Asked every frame, in the client of that player.</summary>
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
