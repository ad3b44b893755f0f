using Korvanth.Vashmere.Effects;

/// <summary>Initializes the effects of shots in scenes without a match.</summary>
public static class EffectsInitializer
{
    /// <param name="camera">The main camera.</param>
    public static void InitializeAll(Camera camera)
    {
        SurfaceImpactsEmitter.Instance.Initialize();
        CharacterImpactsEmitter.Instance.Initialize();
        MuzzleFlashEmitter.Instance.Initialize();
        BulletTraceEmitter.Instance.Initialize(camera);
    }
}
