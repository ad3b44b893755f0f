namespace Korvanth.Vashmere.Weapons;

/// <summary>The settings of a tool that defuses the bomb.</summary>
public sealed class DefuseKitParameters : WeaponParameters
{
    [Field]
    private float _defuseDuration = 10;

    [Field]
    private float _defuseDistance = 1.5f;

    /// <summary>In seconds.</summary>
    public float DefuseDuration => _defuseDuration;

    /// <summary>Metres between the player's eyes and the bomb.</summary>
    public float DefuseDistance => _defuseDistance;
}
