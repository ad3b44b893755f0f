namespace Korvanth.Workshop.Weapons;

/// <summary>What moves by itself. The names are those of the model's child objects.</summary>
public enum WeaponPart : byte
{
    Weapon,
    Magazine1,
    Gunlock1,
    Gunlock2,
    Sight,
    SightLense,
    SightReticle,
    Cartridge1,
    Blade1,
    Handle1,
    Handle2,
    Switch,
    Display,
    Indicator,
    IndicatorLighted,
}
