namespace Korvanth.Vashmere.Player;

/// <summary>Finds the ground below a player who does not touch it.</summary>
public static class Raycaster
{
    private const int AllButIgnored = ~(1 << Layers.IgnoreRaycast);

    public static bool Raycast(Vector3 origin, Vector3 direction, float maxDistance, out RayHit hit) =>
        Physics.RayCast(origin, direction, out hit, maxDistance, AllButIgnored);
}
