using Korvanth.Vashmere.Effects;

/// <summary>Makes a scene's shots visible where no match does it.</summary>
public static class EffectsInitializer
{
    /// <param name="camera">The main one.</param>
    public static void InitializeAll(Camera camera)
    {
        SurfaceImpactsEmitter.Instance.Initialize();
        CharacterImpactsEmitter.Instance.Initialize();
        MuzzleFlashEmitter.Instance.Initialize();
        BulletTraceEmitter.Instance.Initialize(camera);
    }
}
