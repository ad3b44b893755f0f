using Korvanth.Vashmere.LevelDesign;
using Korvanth.Vashmere.Match;
using Korvanth.Vashmere.Networking;
using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Level;

/// <summary>Spawns players anywhere in the level, away from enemies and out of their sight if possible.</summary>
public sealed class RandomSpawnProvider : ISpawnPointProvider
{
    /// <summary>In metres. Enemies who are farther away are ignored.</summary>
    private readonly float _checkRadius = 70;
    private readonly float _minEnemyDistance = 25;
    private readonly RandomSpawnZone[] _zones = Scenes.FindAll<RandomSpawnZone>();

    public RandomSpawnProvider()
    {
        if (_zones.Length == 0)
            throw new InvalidOperationException("SpawnZone's not found");
    }

    public SpawnPoint GetSpawnPoint(Team team)
    {
        // When the match begins, all players appear at once, so each of them has zones of their own.
        if (PhaseClock.StartedRecently)
            return GetPointIn(_zones[SpawnZonePicker.DrawOwn(_zones.Length)]);
        var enemies = PlayerManager.Instance.RemotePlayers.Where(player => player.Team != team).ToArray();
        return enemies.Length > 0 && TryFindSafePoint(enemies) is { } safe ? safe : GetPointIn(_zones[Rand.Range(0, _zones.Length)]);
    }

    public bool Allows(Team team, PhotonMessageInfo info) => Array.Exists(_zones, zone => zone.IsSpawnOf(info));

    private SpawnPoint? TryFindSafePoint(PlayerController[] enemies)
    {
        var start = Rand.Range(0, _zones.Length);
        for (var i = 0; i < _zones.Length; i++)
            if (TryFindSafePointInZone(_zones[(start + i) % _zones.Length], enemies) is { } found)
                return found;
        return null;
    }

    private SpawnPoint? TryFindSafePointInZone(RandomSpawnZone zone, PlayerController[] enemies)
    {
        var count = zone.Points.Count;
        var start = Rand.Range(0, count);
        for (var i = 0; i < count; i++)
            if (IsSafePoint(zone.Points[(start + i) % count], enemies))
                return zone.GetSpawnPointAt((start + i) % count);
        return null;
    }

    private bool IsSafePoint(Vector3 point, PlayerController[] enemies)
    {
        if (SpawnZonePicker.IsOccupied(point))
            return false;
        foreach (var enemy in enemies)
        {
            var feet = enemy.Transform.Position;
            var distance = Vector3.DistanceSquared(point, feet);
            if (distance >= _checkRadius * _checkRadius)
                continue;
            if (distance < _minEnemyDistance * _minEnemyDistance || IsSeen(point, feet, enemy.Movement.CharacterBody.Height))
                return false;
        }
        return true;
    }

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

    private static SpawnPoint GetPointIn(RandomSpawnZone zone) => SpawnZonePicker.GetFreePoint(zone, Rand.Range(0, zone.Points.Count));
}
