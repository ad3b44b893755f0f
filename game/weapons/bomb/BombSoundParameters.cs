namespace Korvanth.Vashmere.Weapons;

public sealed class BombSoundParameters : WeaponSoundParameters
{
    /// <summary>The value of <see cref="ElementParameterName"/> for the last moments; before, it is the number of the beeps' step.</summary>
    public const int FinalElementIndex = 9;
    public const string ElementParameterName = "element";

    [Field]
    private string _beepSoundEvent = "";

    [Field]
    private string _defusedEvent = "";

    [Field]
    private string _detonatedEvent = "";

    public string BeepSoundEvent => _beepSoundEvent;
    public string DefusedEvent => _defusedEvent;
    public string DetonatedEvent => _detonatedEvent;
}
