namespace Korvanth.Vashmere.Weapons;

public sealed class BombSoundParameters : WeaponSoundParameters
{
    /// <summary>
    /// The value of <see cref="ElementParameterName"/> in the last moments. Before that, it is the index of the current beep step.
    /// </summary>
    public const int FinalElementIndex = 9;
    public const string ElementParameterName = SoundParameters.Element;

    /// <summary>The beeps of the planted bomb.</summary>
    [Field]
    private string _beepSoundEvent = "";

    /// <summary>The sound when the bomb has been defused.</summary>
    [Field]
    private string _defusedEvent = "";

    /// <summary>The sound of the explosion.</summary>
    [Field]
    private string _detonatedEvent = "";

    public string BeepSoundEvent => _beepSoundEvent;
    public string DefusedEvent => _defusedEvent;
    public string DetonatedEvent => _detonatedEvent;
}
