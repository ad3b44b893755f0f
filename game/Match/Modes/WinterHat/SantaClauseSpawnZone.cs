namespace Korvanth.Vashmere.Match.WinterHat;

/// <summary>A zone in which the hat can appear. Its size is the object's scale.</summary>
public sealed class SantaClauseSpawnZone : Component
{
    private const float Reach = 100;

    /// <summary>The height above the ground in metres.</summary>
    private const float Lift = 0.03f;

    public Vector3 GetRandomPoint()
    {
        var size = Transform.LocalScale;
        var start = Transform.Position + new Vector3((Rand.Value - 0.5f) * size.X, size.Y / 2, (Rand.Value - 0.5f) * size.Z);
        return Physics.RayCast(start, -Vector3.UnitY, out var ground, Reach, Physics.Mask("Default"))
            ? ground.Point + new Vector3(0, Lift, 0)
            : start;
    }
}

public sealed class SantaSpawnZonePicker
{
    private readonly SantaClauseSpawnZone[] _zones = Scenes.FindAll<SantaClauseSpawnZone>();

    public SantaSpawnZonePicker()
    {
        if (_zones.Length == 0)
            throw new InvalidOperationException("SpawnZone's not found");
    }

    public Vector3 GetSpawnPoint() => _zones.RandomElement()!.GetRandomPoint();
}
