/*
 * Chooses a spawn point for the local player from all zones of the level; the team only decides
 * who counts as an enemy. The constructor gathers the points once, and GetSpawnPoint takes the
 * first randomly drawn one that IsSafePoint accepts. If none passes, Rate picks the least bad.
 */
using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Level;

/// <summary>Spawns players anywhere in the level, away from enemies and out of their sight if possible.</summary>
public sealed class RandomSpawnProvider : ISpawnPointProvider
{
    /// <summary>In metres. Enemies who are farther away are ignored.</summary>
    private readonly float _checkRadius = 70;
    private readonly float _minEnemyDistance = 25;
    private readonly RandomSpawnZone[] _zones = Scenes.FindAll<RandomSpawnZone>();

    /// <summary>The spawn points of all zones.</summary>
    private readonly SpawnPoint[] _points;
    /// <summary>
    /// Parallel to _points: an index drawn from these positions also selects the spawn point, so
    /// both must keep the same order.
    /// </summary>
    private readonly Vector3[] _places;

    public RandomSpawnProvider()
    {
        if (_zones.Length == 0)
            throw new InvalidOperationException("SpawnZone's not found");
        _points = [.. _zones.SelectMany(zone => Enumerable.Range(0, zone.Points.Count).Select(zone.GetSpawnPointAt))];
        _places = Array.ConvertAll(_points, point => point.Position);
    }

    /// <summary>On a small level, no point may be safe. Then the best one is out of sight and far away from all enemies.</summary>
    public SpawnPoint GetSpawnPoint(Team team)
    {
        var enemies = PlayerManager.Instance.RemotePlayers.Where(player => player.Team != team).ToArray();
        var free = FreePoints.Draw(_places);
        var safe = Array.FindIndex(free, i => IsSafePoint(_places[i], enemies));
        // Without enemies every point is safe, so Rate never gets an empty array, on which Min
        // would throw.
        return _points[safe >= 0 ? free[safe] : free.MaxBy(i => Rate(_places[i], enemies))];
    }

    public bool Allows(Team team, PhotonMessageInfo info) => Array.Exists(_zones, zone => zone.IsSpawnOf(info));

    /// <summary>
    /// Tuples compare the first item first: a hidden point 10 m from an enemy beats a visible one
    /// at 60 m.
    /// </summary>
    private static (bool IsHidden, float Distance) Rate(Vector3 point, PlayerController[] enemies) =>
        (
            !Array.Exists(enemies, enemy => IsSeen(point, enemy.Transform.Position, enemy.Movement.CharacterBody.Height)),
            enemies.Min(enemy => Vector3.Distance(point, enemy.Transform.Position))
        );

    private bool IsSafePoint(Vector3 point, PlayerController[] enemies)
    {
        foreach (var enemy in enemies)
        {
            var feet = enemy.Transform.Position;
            var distance = Vector3.DistanceSquared(point, feet);
            // Both sides are squared. An enemy at 80 m (6400 against 4900) is skipped; at 30 m
            // (900 against 625) only the line of sight decides.
            if (distance >= _checkRadius * _checkRadius)
                continue;
            if (distance < _minEnemyDistance * _minEnemyDistance || IsSeen(point, feet, enemy.Movement.CharacterBody.Height))
                return false;
        }
        return true;
    }

    /// <summary>
    /// Tests six lines, from foot and head height at the point to the enemy's feet, middle and
    /// head. One clear line is enough. The enemy's height serves for both ends.
    /// </summary>
    private static bool IsSeen(Vector3 point, Vector3 enemy, float height)
    {
        ReadOnlySpan<float> shares = [0, 0.5f, 1];
        foreach (var from in (ReadOnlySpan<float>)[0, 1])
        foreach (var to in shares)
            if (!IsLineBlocked(Above(point, from), Above(enemy, to), Layers.DynamicOcclusionMask))
                return true;
        return false;

        Vector3 Above(Vector3 foot, float share) => foot + new Vector3(0, height * share, 0);
    }

    private static bool IsLineBlocked(Vector3 from, Vector3 to, int mask) => Physics.LineCast(from, to, out _, mask);
}
