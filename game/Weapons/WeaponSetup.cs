namespace Korvanth.Vashmere.Weapons;

/// <summary>All parameters of one kind of weapon. All weapons of that kind share it.</summary>
public sealed record WeaponSetup(
    WeaponParameters Parameters,
    WeaponAnimationParameters AnimationParameters,
    WeaponSoundParameters SoundParameters
);
