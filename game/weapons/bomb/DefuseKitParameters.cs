namespace Korvanth.Vashmere.Weapons;

/// <summary>What a tool against bombs can do.</summary>
public sealed class DefuseKitParameters : WeaponParameters
{
    [Field]
    private float _defuseDuration = 10;

    [Field]
    private float _defuseDistance = 1.5f;

    /// <summary>Seconds.</summary>
    public float DefuseDuration => _defuseDuration;

    /// <summary>Metres from the eye to the bomb.</summary>
    public float DefuseDistance => _defuseDistance;
}
