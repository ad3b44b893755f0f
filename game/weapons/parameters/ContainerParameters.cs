namespace Korvanth.Vashmere.Weapons;

/// <summary>A case or box, which is shown like a weapon.</summary>
public sealed class ContainerParameters : WeaponParameters;

public sealed class ContainerSoundController : WeaponSoundController;
