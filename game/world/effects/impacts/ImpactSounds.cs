using Korvanth.Vashmere.Player;

namespace Korvanth.Vashmere.Effects;

/// <summary>How a surface answers a bullet: the value of the sound's parameter "surface_type".</summary>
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

/// <summary>The same for blades and for weapons with a sound of their own.</summary>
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

/// <summary>What is heard where something strikes a surface.</summary>
/// <param name="maxDistance">Metres from the camera beyond which it is not played.</param>
internal sealed class ImpactSound(string path, float maxDistance)
{
    private readonly AudioEvent _event = Audio.GetEvent(path);

    public void Play(Vector3 point, int surface, float teamEnemy)
    {
        // Clients that only play along hear nothing.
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
