using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Effects;

/// <summary>The sound of a bullet on each surface, as values of the parameter "surface_type".</summary>
public static class BulletImpactSurfaceSound
{
    public static int FromSurface(SurfaceType surface) =>
        surface switch
        {
            SurfaceType.Plaster or SurfaceType.Tile or SurfaceType.Concrete or SurfaceType.Brick => 0,
            SurfaceType.Wood or SurfaceType.ThinWood => 2,
            SurfaceType.ThinMetal => 3,
            SurfaceType.Glass => 5,
            SurfaceType.MetalGrate or SurfaceType.Metal or SurfaceType.SolidMetal or SurfaceType.SolidMetalNoHole => 6,
            _ => 1,
        };
}

/// <summary>The same for knives and for weapons with their own impact sounds.</summary>
public static class ImpactSurfaceSound
{
    public static int FromSurface(SurfaceType surface) =>
        surface switch
        {
            SurfaceType.Wood or SurfaceType.ThinWood => 2,
            SurfaceType.MetalGrate
            or SurfaceType.Metal
            or SurfaceType.SolidMetal
            or SurfaceType.ThinMetal
            or SurfaceType.SolidMetalNoHole => 3,
            _ => 0,
        };
}

/// <summary>The sound of an impact on a surface.</summary>
/// <param name="maxDistance">The greatest distance from the camera in metres.</param>
internal sealed class ImpactSound(string path, float maxDistance)
{
    private readonly AudioEvent _event = Audio.GetEvent(path);

    public void Play(Vector3 point, int surface, float teamEnemy)
    {
        // Clients without a camera play no sounds.
        var ear = Camera.Main;
        if (ear == null || Vector3.Distance(point, ear.Transform.Position) > maxDistance)
            return;
        var sound = _event.Create();
        sound.SetPosition(point);
        sound.Set("surface_type", surface);
        sound.Set("team_enemy", teamEnemy);
        sound.Start();
        sound.Release();
    }
}
