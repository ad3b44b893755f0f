namespace Korvanth.Vashmere.Weapons;

/// <summary>Whatever a player can carry. The numbers travel in messages and stand in skins' ids.</summary>
public enum WeaponId : byte
{
    // Pistols
    G22 = 11,
    USP = 12,
    P350 = 13,
    Deagle = 15,
    Tec9 = 16,
    FiveSeven = 17,

    // Submachine guns
    UMP45 = 32,
    MP7 = 34,
    P90 = 35,
    MP5 = 36,

    // Rifles
    AKR = 44,
    AKR12 = 45,
    M4 = 46,
    M16 = 47,
    FAMAS = 48,
    FnFal = 49,

    // Sniper rifles
    AWM = 51,
    M40 = 52,
    M110 = 53,

    // Heavy
    SM1014 = 62,
    FabM = 63,

    // Knives
    Knife = 70,
    KnifeBayonet = 71,
    KnifeKarambit = 72,
    jKommando = 73,
    KnifeButterfly = 75,
    FlipKnife = 77,
    KunaiKnife = 78,
    ScorpionKnife = 79,

    // Grenades
    GrenadeHE = 91,
    GrenadeSmoke = 92,
    GrenadeFlash = 93,

    // Bomb and equipment
    Bomb = 100,
    Defuser = 101,
    DefuseKit = 102,
    Vest = 110,
    VestAndHelmet = 111,
}
