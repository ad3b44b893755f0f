using Korvanth.Vashmere.Controls;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Practice;

/// <summary>What a practice player does with his hands and feet, as input like anybody's.</summary>
internal sealed class PracticeBody
{
    private const float TurnSpeed = 260;

    /// <summary>Metres; a bomb can be reached from there.</summary>
    private const float Arrived = 0.8f;
    private const float DetourSize = 12;

    private readonly Queue<Vector3> _way = new();
    private Vector3 _goal,
        _lastPlace;
    private float _stuckSince;

    public PlayerInput Input { get; } = new();

    /// <summary>He stands as he is and looks where he did.</summary>
    public void Rest()
    {
        (Input.MoveX, Input.MoveY, Input.Look, Input.WeaponSlot) = (0, 0, default, -1);
        Input.Fire = Input.Aim = Input.Reload = Input.Jump = Input.Action = false;
    }

    public void ForgetWay() => _way.Clear();

    public void Take(PlayerController player, byte slot)
    {
        // Whoever asks for what he holds already looks at it from all sides.
        if (player.Weaponry.CurrentSlot != slot)
            Input.WeaponSlot = slot;
    }

    /// <returns>True when he is there.</returns>
    public bool GoTo(PlayerController player, Vector3 goal, LevelWays ways)
    {
        var place = player.Transform.Position;
        if (Vector3.Distance(place, goal) < Arrived)
        {
            _way.Clear();
            return true;
        }
        if (_way.Count == 0 || Vector3.Distance(goal, _goal) > 1)
        {
            ways.Find(place, goal, _way);
            (_goal, _lastPlace, _stuckSince) = (goal, place, Time.Now);
        }
        while (_way.TryPeek(out var passed) && ((passed - place) with { Y = 0 }).Length() < 0.6f)
            _way.Dequeue();
        if (!_way.TryPeek(out var next))
            return false;
        if (TurnTo(player, (next - place) with { Y = 0 }) < 40)
            Input.MoveY = 1;
        WatchForObstacles(place, ways);
        return false;
    }

    /// <summary>Whoever does not get on jumps, and then walks around.</summary>
    private void WatchForObstacles(Vector3 place, LevelWays ways)
    {
        if (Vector3.Distance(place, _lastPlace) > 0.5f)
            (_lastPlace, _stuckSince) = (place, Time.Now);
        var stuck = Time.Now - _stuckSince;
        Input.Jump = stuck is > 0.6f and < 0.8f;
        if (stuck < 1.5f)
            return;
        _stuckSince = Time.Now;
        if (ways.PlacesIn(new Box(place, new Vector3(DetourSize))) is { Length: > 0 } near)
            ways.Find(place, near[Rand.Range(0, near.Length)], _way);
    }

    /// <returns>By how many degrees he looks past it.</returns>
    public float TurnTo(PlayerController player, Vector3 direction)
    {
        if (direction.LengthSquared() < 1e-4f)
            return 0;
        var now = player.Aim.AimAngles;
        var yaw = Maths.DeltaAngle(now.Y, MathF.Atan2(direction.X, direction.Z) * Maths.RadToDeg);
        var pitch = Maths.DeltaAngle(now.X, -MathF.Asin(Math.Clamp(Vector3.Normalize(direction).Y, -1, 1)) * Maths.RadToDeg);
        var most = TurnSpeed * Time.Delta;
        // A hand slows down before its goal.
        Input.Look = new(-Math.Clamp(pitch * 0.35f, -most, most), Math.Clamp(yaw * 0.35f, -most, most));
        return MathF.Sqrt(yaw * yaw + pitch * pitch);
    }
}
