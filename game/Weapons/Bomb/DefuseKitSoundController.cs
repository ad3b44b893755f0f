namespace Korvanth.Vashmere.Weapons;

/// <summary>Plays the sound of defusing. Louder sounds never suppress it.</summary>
public sealed class DefuseKitSoundController : WeaponSoundController
{
    public override bool ShouldPlay(WeaponEventType eventType) => true;
}
