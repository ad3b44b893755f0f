using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Effects;

/// <summary>The value of the sound parameter "surface_type" for a bullet that hits a surface.</summary>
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

/// <summary>The same for knives and for weapons with their own impact sound.</summary>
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

/// <summary>The sound of something that hits a surface.</summary>
/// <param name="maxDistance">The distance from the camera, in metres, beyond which the sound is not played.</param>
internal sealed class ImpactSound(string path, float maxDistance)
{
    private readonly AudioEvent _event = Audio.GetEvent(path);

    public void Play(Vector3 point, int surface, float teamEnemy)
    {
        // Clients without a camera, such as bots, need no sound.
        var ear = Camera.Main;
        if (ear == null || Vector3.Distance(point, ear.Transform.Position) > maxDistance)
            return;
        var sound = _event.Create();
        sound.SetPosition(point);
        sound.Set(SoundParameters.SurfaceType, surface);
        sound.Set(SoundParameters.Enemy, teamEnemy);
        sound.Start();
        sound.Release();
    }
}
