namespace Korvanth.Vashmere.Weapons;

/// <summary>Everybody hears somebody defuse, whatever else there is to hear.</summary>
public sealed class DefuseKitSoundController : WeaponSoundController
{
    public override bool ShouldPlay(WeaponEventType eventType) => true;
}
