namespace Korvanth.Vashmere.Sound.Ambient;

/// <summary>The sound of each ambient type.</summary>
public sealed class AmbientSoundParameters : DataAsset
{
    [Field]
    private Parameter[] _parameters = [];

    /// <summary>Returns null if the type has no sound.</summary>
    public Parameter? GetSoundEvent(AmbientType type) => Array.Find(_parameters, parameter => parameter.AmbientType == type);
}

public sealed class Parameter
{
    [Field]
    private AmbientType _ambientType;

    [Field]
    private string _soundEvent = "";

    [Field]
    private bool _exitByParameter;

    public AmbientType AmbientType => _ambientType;
    public string SoundEvent => _soundEvent;

    /// <summary>Whether the sound fades out by its parameter "exit" instead of being cut off.</summary>
    public bool ExitByParameter => _exitByParameter;
}
