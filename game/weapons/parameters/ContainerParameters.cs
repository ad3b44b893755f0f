namespace Korvanth.Vashmere.Weapons;

/// <summary>A case or a box, which is shown and opened like a weapon.</summary>
public sealed class ContainerParameters : WeaponParameters;

public sealed class ContainerSoundController : WeaponSoundController;
