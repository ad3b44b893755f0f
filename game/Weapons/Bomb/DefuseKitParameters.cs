namespace Korvanth.Vashmere.Weapons;

/// <summary>The parameters of a defuse kit.</summary>
public sealed class DefuseKitParameters : WeaponParameters
{
    [Field]
    private float _defuseDuration = 10;

    [Field]
    private float _defuseDistance = 1.5f;

    /// <summary>In seconds.</summary>
    public float DefuseDuration => _defuseDuration;

    /// <summary>The maximum distance from the eye to the bomb, in metres.</summary>
    public float DefuseDistance => _defuseDistance;
}
