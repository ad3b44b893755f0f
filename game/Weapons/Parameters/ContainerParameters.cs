namespace Korvanth.Vashmere.Weapons;

/// <summary>The parameters of a case or box. It is shown and opened like a weapon.</summary>
public sealed class ContainerParameters : WeaponParameters;

public sealed class ContainerSoundController : WeaponSoundController;
