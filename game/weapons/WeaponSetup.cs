namespace Korvanth.Vashmere.Weapons;

/// <summary>Everything that is known of one kind of weapon. All of that kind share it.</summary>
public sealed record WeaponSetup(
    WeaponParameters Parameters,
    WeaponAnimationParameters AnimationParameters,
    WeaponSoundParameters SoundParameters
);
