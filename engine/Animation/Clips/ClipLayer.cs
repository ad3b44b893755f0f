namespace Korvanth.Engine.Animation;

/// <summary>What a clip's keys speak of.</summary>
public enum ClipLayer
{
    /// <summary>Weapon, arms and what they ask of the body, as offsets from the way the weapon is held.</summary>
    Weapon,

    /// <summary>Hips, trunk, head and feet.</summary>
    Body,

    /// <summary>Named parts: of a screen, a camera, anything.</summary>
    Parts,
}
