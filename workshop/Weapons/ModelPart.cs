namespace Korvanth.Workshop.Weapons;

/// <summary>The parts of a weapon that can move on their own. The values are the names of the model's child objects.</summary>
public enum ModelPart : byte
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
