/*
 * Setup finds or creates the level's sound object and passes it the loaded parameters. Initialize
 * then starts the background event, turns direct children that have a sound into zones and starts
 * the wind routine. The tag of a scene object decides its sound: Find converts it to an ambient
 * type and looks that up in the parameters.
 */
namespace Korvanth.Vashmere.Sound.Ambient;

/// <summary>Plays the level's background sound and the sounds of its zones. The wind changes every one or two minutes.</summary>
public sealed class AmbientSound : Component
{
    private static readonly Log _log = Log.GetLogger(nameof(AmbientSound));

    private AudioInstance? _instance;

    /// <summary>Call this once for each level. A level without a sound of its own gets the default.</summary>
    public static void Setup()
    {
        var parameters = ResourceLoader.Load<AmbientSoundParameters>("Settings/AmbientSoundParameters");
        var level =
            SceneObject.Find(nameof(AmbientSound))
            ?? new SceneObject(nameof(AmbientSound)) { Tag = AmbientTypeTags.GetTag(AmbientType.LevelDefault) };
        level.AddComponent<AmbientSound>().Initialize(parameters);
    }

    public void Initialize(AmbientSoundParameters parameters)
    {
        // If the level's own tag has no sound, setup ends here, so its children get no zones
        // either and the wind never starts.
        if (Find(parameters, SceneObject) is not { } own)
            return;
        _instance = Audio.Create(own.SoundEvent);
        _instance.Start();
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            var place = Transform.GetChild(i).SceneObject;
            // A child without a sound is logged by Find and skipped; the remaining children still
            // get their zones.
            if (Find(parameters, place) is { } sound)
                place.AddComponent<AmbientSoundZone>().Initialize(sound);
        }
        StartRoutine(ChangeWind());
    }

    protected override void OnDestroyed()
    {
        // The instance is null if Initialize found no sound for the level.
        _instance?.StopNow();
        _instance?.Release();
    }

    private static Parameter? Find(AmbientSoundParameters parameters, SceneObject place)
    {
        var found = parameters.GetSoundEvent(AmbientTypeTags.GetAmbientType(place.Tag));
        if (found == null)
            _log.Error($"AmbientSound {place.Tag} is invalid");
        return found;
    }

    private IEnumerator ChangeWind()
    {
        while (true)
        {
            _instance!.Set(SoundParameters.Wind, Rand.Range(0f, 1f));
            yield return new WaitSeconds(Rand.Range(60, 120));
        }
    }
}
