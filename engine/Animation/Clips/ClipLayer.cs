namespace Korvanth.Engine.Animation;

/// <summary>What the keys of a clip animate.</summary>
public enum ClipLayer
{
    /// <summary>The weapon, the arms and their effect on the body, relative to the way the weapon is held.</summary>
    Weapon,

    /// <summary>Hips, spine, head and feet.</summary>
    Body,

    /// <summary>Named parts of a screen, a camera or any other object.</summary>
    Parts,
}
