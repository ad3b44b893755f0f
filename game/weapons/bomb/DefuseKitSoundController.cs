namespace Korvanth.Vashmere.Weapons;

/// <summary>Everybody hears a defusal, also during loud shots.</summary>
public sealed class DefuseKitSoundController : WeaponSoundController
{
    public override bool ShouldPlay(WeaponEventType eventType) => true;
}
